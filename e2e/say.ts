import type { AnyPhone } from './anyPhone';

/** Asks on the first screen, aloud. */
export async function say(phone: AnyPhone, words: string): Promise<void> {
  await phone.press('Tap to ask');
  await phone.see('Listening…');
  await phone.set.hear(words);
  await phone.see(words);
  await phone.press('Send');
}
