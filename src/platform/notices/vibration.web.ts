/** A browser refuses to buzz, and complains aloud, before its page was touched. */
export function vibrate(pattern: number | number[]): void {
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(pattern);
}
