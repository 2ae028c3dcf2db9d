/** What the library says on the app's event channel, where anybody may listen. */
export const UmsEvent = {
  TOKEN_REFRESH_NEEDED: 'token:refresh:needed',
  TOKEN_REFRESH_SUCCESS: 'token:refresh:success',
  TOKEN_REFRESH_FAILED: 'token:refresh:failed',
  SESSION_CLEAR_NEEDED: 'session:clear:needed',
} as const
