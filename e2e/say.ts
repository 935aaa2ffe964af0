import type { Phone } from './phone';

/** Asks on the first screen, aloud. */
export async function say(phone: Phone, words: string): Promise<void> {
  await phone.press('Tap to ask');
  await phone.see('Listening…');
  await phone.set.hear(words);
  await phone.see(words);
  await phone.press('Send');
}
