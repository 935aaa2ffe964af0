/**
 * What appears at a time while the assistant speaks: words, or letters where a language is written
 * without spaces. Joined, they are the text again.
 */
export function spokenUnits(text: string): string[] {
  const words = text.trim().match(/\S+\s*/g) ?? [''];
  return words.length > 1 ? words : [...words[0]];
}
