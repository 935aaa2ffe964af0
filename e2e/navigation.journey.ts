/*
 * Sets the phone's position in Lisbon and checks what guidance shows and says: with a network,
 * from saved streets without one, and when the backend stays silent. takeTheCar and
 * driveWithMissedTurn do the driving, and expectSaid then counts sentences in the log of speech. A
 * second journey starts offline on a phone set to Tokyo time, to see guidance recover and tell the
 * arrival by the clock in Lisbon.
 */
import { driveWithMissedTurn, takeTheCar } from './drive';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };

/** What was said aloud since, how often. */
async function expectSaid(phone: Phone, since: number, text: RegExp, times: number): Promise<void> {
  const spoken = (await phone.set.spoken()).slice(since).map((said) => said.text);
  const found = spoken.filter((said) => text.test(said)).length;
  if (found !== times)
    throw new Error(`${text} was said ${found} times, not ${times}:\n${spoken.join('\n')}`);
}

journey(
  'a drive across the town with a missed turn, then the same without a network',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.set.position(ROSSIO);
    await phone.open('/my-trips');
    await phone
      .control(/^View Trip/)
      .first()
      .click();
    await phone.press('More actions');
    await phone.press('Save for offline use');
    await saveTrip(phone);
    await phone.press(/^Today, /);

    await phone.press('Navigate: Belém Tower');
    await takeTheCar(phone);
    await driveWithMissedTurn(phone, ROSSIO, 'navigation online');
    await expectSaid(phone, 0, /^You have left the route/, 1);
    await expectSaid(phone, 0, /^You have arrived/, 1);
    await phone.press('End');

    // The log runs on over both drives; counted from 0, the second would find the first one's
    // sentences too, 2 instead of 1.
    const said = (await phone.set.spoken()).length;
    await phone.offline();
    await phone.set.position(ROSSIO);
    await phone.press('Navigate: Belém Tower');
    await takeTheCar(phone);
    await phone.see('Route from your saved streets');
    await driveWithMissedTurn(phone, ROSSIO, 'navigation offline');
    await expectSaid(phone, said, /^You have left the route/, 1);
    await expectSaid(phone, said, /^You have arrived/, 1);
    await phone.press('End');
    await phone.see('Day 2 of 4');

    // Connected, but nobody answers: the phone doesn't wait for long.
    await phone.tell('misbehave', { match: '/direction_segments/recalculate', hold: true });
    await phone.online();
    await phone.set.position(ROSSIO);
    await phone.press('Navigate: Belém Tower');
    await takeTheCar(phone);
    await phone.see('Route from your saved streets');
    await phone.behave();
    // The clock is moved on instead of waiting, so that the backend's route can soon replace the
    // one from the phone.
    await phone.set.advance(20_000);
    await phone.seeNoMore('Route from your saved streets');
    await phone.press('End');
  },
);

journey(
  'guidance that began without a network finds its streets once there is one, by the clocks there',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.set.position(ROSSIO);
    await phone.open('/my-trips');
    await phone
      .control(/^View Trip/)
      .first()
      .click();
    await phone.press(/^Today, /);
    // The trip must be loaded before the network goes, since it was not saved in this journey.
    await phone.see('Navigate: Belém Tower');
    await phone.offline();
    await phone.press('Navigate: Belém Tower');
    // It may have the way between the day's stops already, or not yet.
    await phone.see(/^Your phone knows no (other way|streets here)/);
    await phone.online();
    await phone.see(/^(Turn|Bear) (left|right) onto/);
    // 10:30 in Lisbon, and an hour and a half on foot.
    await phone.see(/^Arrive 1[123]:/);
    await phone.screenshot('navigation back online');
    // Started anew, the app has forgotten the trip, but not where the tower stands.
    await phone.page.reload();
    const arrival = await phone.page.getByText(/^Arrive \d/).innerText();
    // Tokyo is eight or nine hours ahead, so by the phone's own clock the arrival would fall in
    // the evening and miss the pattern.
    if (!/^Arrive 1[0123]:/.test(arrival)) throw new Error(`${arrival}, in Lisbon?`);
  },
  { timezoneId: 'Asia/Tokyo' },
);
