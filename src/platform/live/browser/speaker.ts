/** Plays somebody's sound until the function that comes back is called. */
export function playSound(track: MediaStreamTrack) {
  const audio = new Audio()
  audio.srcObject = new MediaStream([track])
  let isOver = false

  function play() {
    audio.play().catch(() => {
      // A page that was reloaded may make no sound before it has been touched.
      if (!isOver) document.addEventListener('click', play, { once: true, capture: true })
    })
  }

  play()
  return () => {
    isOver = true
    document.removeEventListener('click', play, { capture: true })
    audio.srcObject = null
  }
}
