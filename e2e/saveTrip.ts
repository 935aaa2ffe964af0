import type { Phone } from './phone';

/**
 * On the sheet that offers it: saves the trip, and waits until all of it is on the phone. That takes a
 * busy machine minutes, and hangs only when it gets no further.
 */
export async function saveTrip(phone: Phone): Promise<void> {
  await phone.press('Download the trip');
  const state = phone.page.getByText(/^(Downloading|Saved for offline) · /);
  for (let shown = ''; !/Saved/.test(shown);) {
    const before = shown;
    await phone.until(`the download gets beyond "${before}"`, async () => {
      shown = (await state.allInnerTexts()).join();
      return shown !== '' && shown !== before;
    });
  }
  await phone.press('Close');
}
