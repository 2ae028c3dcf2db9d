/** The two classes that the demo holds at any hour. */
export const demoRoomIds = { small: 600000, open: 700000 }
export type DemoRoom = keyof typeof demoRoomIds
