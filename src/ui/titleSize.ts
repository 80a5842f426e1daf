type Screen = {width: number; height: number; isTall: boolean}

/** Long titles get a smaller font before they are truncated. */
export function titleSize(length: number, {width, isTall}: Omit<Screen, 'height'>) {
  const base = width < 340 ? 0.05 * width : 26
  const share = Math.max(1 + (13 - length) * 0.03, 0.5) * (isTall ? 0.75 : 1)
  return base * Math.min(share, 1)
}

const readable = 13

/**
 * Font size and number of lines of a title. It takes a second line before it gets too small to read. `room` is its
 * fraction of the bar's width.
 */
export function titleForm(title: string, room: number, screen: Screen) {
  const fontSize = titleSize(title.length, screen)
  // Bold capital letters are about 0.7 times as wide as they are high.
  const fitting = (room * screen.width - 10) / (0.7 * Math.min(title.length, 39))
  if (Math.min(fontSize, fitting) >= readable || !title.trim().includes(' ')) {
    return {fontSize: Math.min(fontSize, Math.max(1.2 * fitting, readable)), numberOfLines: 1}
  }
  // Less than twice the size: lines break between words and are rarely full.
  return {fontSize: Math.max(readable, Math.min(1.8 * fitting, 16, 0.022 * screen.height)), numberOfLines: 2}
}
