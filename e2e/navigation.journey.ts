import { firstTurn, fixesAlong, missedTurn, streetsBetween } from './drive';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };
const SPEED = 13;
const PACE = 40;

/** Drives to where the open screen leads, past the first turn after a while, and on by the new way. */
async function driveWithMissedTurn(phone: Phone, picture: string): Promise<void> {
  await phone.see(/^Turn (left|right) onto/);
  const { searchParams } = new URL(phone.page.url());
  const goal = {
    latitude: Number(searchParams.get('destLat')),
    longitude: Number(searchParams.get('destLng')),
  };
  const way = await streetsBetween(phone, ROSSIO, goal);
  const turn = firstTurn(way, 600);
  await phone.set.drive(fixesAlong(way.slice(0, turn + 1), SPEED), PACE);
  await phone.screenshot(`${picture} on the way`);
  const beyond = missedTurn(way, turn, 230);
  // Slowly: what is said of the new way stays for a few seconds.
  await phone.set.drive(fixesAlong([way[turn], beyond], SPEED), PACE / 8);
  await phone.see(/^New route/);
  await phone.screenshot(`${picture} new way`);
  await phone.set.drive(fixesAlong(await streetsBetween(phone, beyond, goal), SPEED), PACE);
  await phone.see('You have arrived');
}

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
    await driveWithMissedTurn(phone, 'navigation online');
    await expectSaid(phone, 0, /^You have left the route/, 1);
    await expectSaid(phone, 0, /^You have arrived/, 1);
    await phone.press('End');

    const said = (await phone.set.spoken()).length;
    await phone.offline();
    await phone.set.position(ROSSIO);
    await phone.press('Navigate: Belém Tower');
    await phone.see('Route from your saved streets');
    await driveWithMissedTurn(phone, 'navigation offline');
    await expectSaid(phone, said, /^You have left the route/, 1);
    await expectSaid(phone, said, /^You have arrived/, 1);
    await phone.press('End');
    await phone.see('Day 2 of 4');
  },
);
