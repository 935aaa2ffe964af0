/*
 * Measures how long the saved trip takes to open offline, and holds two kinds of Wi-Fi that lead
 * nowhere to that measure. `readOwn` goes the same way each time, from the list to a day with its
 * map. Afterwards the network returns, and the notices about the copy and about being offline have
 * to go.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const COPY = 'You’re looking at the copy on your phone.';

/** What is on the phone, from a cold start. Answers how many of its milliseconds that takes. */
async function readOwn(phone: Phone, trip: string): Promise<number> {
  const sinceStart = () => phone.page.evaluate(() => performance.now());
  await phone.open('/my-trips');
  await phone.see('Offline Mode');
  await phone.see('4 days in Lisbon');
  const listed = await sinceStart();
  await phone.open(trip);
  await phone.see(COPY);
  await phone.press(/^Details for Day 2\b/);
  await phone.see('Day 2 of 4');
  await phone.page.getByRole('region', { name: 'Map' }).first().waitFor();
  // Each document's clock begins at its own start, so the list is timed before the trip is opened:
  // 900 ms and 1400 ms make 2300.
  return listed + (await sinceStart());
}

journey('on the Wi-Fi of a hotel the saved trip opens as fast as without one', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await saveTrip(phone);
  const trip = new URL(phone.page.url()).pathname;

  await phone.offline();
  // Has to come before the Wi-Fi runs, as they are judged by it.
  const offline = await readOwn(phone, trip);
  for (const wifi of ['wifi without internet', 'wifi with a login page'] as const) {
    await phone.set.network(wifi);
    const taken = await readOwn(phone, trip);
    // Relative to this very machine, with 3 seconds on top for chance: 2000 ms offline allow up to
    // 7000.
    if (taken > 2 * offline + 3000) throw new Error(`${wifi}: ${taken} ms, offline ${offline} ms`);
    await phone.screenshot(wifi);
  }

  // Signed in to the Wi-Fi, one comes back to the app.
  await phone.online();
  await phone.set.active(true);
  await phone.press('Back');
  await phone.seeNoMore(COPY);
  await phone.open('/my-trips');
  await phone.see('3 days in Rome');
  await phone.seeNoMore('Offline Mode');
});
