/** One sign for one thing in all four rooms. */
export const icons = {
  mic: 'i-ph-microphone-fill',
  micDisabled: 'i-ph-microphone-slash-fill',
  videocamera: 'i-ph-video-camera-fill',
  videoDisabled: 'i-ph-video-camera-slash-fill',
  change: 'i-ph-camera-rotate-fill',
  comment: 'i-ph-chat-circle-dots-fill',
  info: 'i-ph-info',
  setting: 'i-ph-gear-six-fill',
  refresh: 'i-ph-arrows-clockwise-bold',
  play: 'i-ph-play-fill',
  pause: 'i-ph-pause-fill',
  beauty: 'i-ph-magic-wand-fill',
  close: 'i-ph-x',
}

/**
 * Undefined counts as off, so a user who hasn't been found gets the slashed sign.
 */
export const micIcon = (isOn: boolean | undefined) => (isOn ? icons.mic : icons.micDisabled)
/**
 * Takes the state as "on": `localVideoMuteState` can be passed as it is, being true while the
 * camera runs.
 */
export const cameraIcon = (isOn: boolean | undefined) => (isOn ? icons.videocamera : icons.videoDisabled)
