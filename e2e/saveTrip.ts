import type { Phone } from './phone';

/** On the sheet that offers it: saves the trip, and waits until all of it is on the phone. */
export async function saveTrip(phone: Phone): Promise<void> {
  await phone.press('Download the trip');
  await phone.see(/^Saved for offline ·/);
  await phone.press('Close');
}
