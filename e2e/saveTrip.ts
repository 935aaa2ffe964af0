import type { AnyPhone } from './anyPhone';

/**
 * On the sheet that offers it: saves the trip, and waits until all of it is on the phone. That takes a
 * busy machine minutes, and hangs only when it gets no further.
 */
export async function saveTrip(phone: AnyPhone): Promise<void> {
  await phone.press('Download the trip');
  for (let shown = ''; !/Saved/.test(shown);) {
    const before = shown;
    await phone.until(`the download gets beyond "${before}"`, async () => {
      shown = await phone.read(/^(Downloading|Saved for offline) · /);
      return shown !== before;
    });
  }
  await phone.press('Close');
}
