/** The most pictures of a post. */
export const maxImageLen = 9
