/*
 * Journeys that run only on Android and walk the app through what the system does around it:
 * alarms, links, shared text, positions, notices, the back button, and being closed or put in the
 * background. Most begin in openTripOfToday and then steer the simulated clock, network and
 * position through the phone while reading what the app shows, speaks or posts as notices. Time
 * moves only as a journey lets it, so a wait is a step in the polled condition and not a pause.
 */
import type { AndroidPhone } from './androidPhone';
import { fixesAlong, streetsBetween } from './drive';
import { journey } from './harness';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

const MINUTE = 60_000;
const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };
const BELEM = { latitude: 38.692, longitude: -9.2155 };

/**
 * Takes the first trip in Maya's list, so the journeys rely on the trip that contains today being
 * listed on top. Those that need a position from the start set it before this call.
 */
async function openTripOfToday(phone: AndroidPhone): Promise<void> {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.pressFirst('View Trip');
}

journey(
  'an alarm, a link and a shared text start an app that has ended',
  async (phone) => {
    await openTripOfToday(phone);
    await phone.press('More actions');
    await phone.press('Save for offline use');
    await saveTrip(phone);
    // Reads the waiting notices anew with each call, since the app arms them some time after the
    // trip is saved.
    const armed = async () => (await phone.set.notices()).waiting;
    await phone.until('today’s alarms are armed', async () => (await armed()).length > 0);
    // Picked while the app still runs, because the journey needs its time and the notice itself
    // after the close. The wait is the difference to the phone's clock: an alarm at 10:00 seen at
    // 09:58 gives 120,000 ms.
    const [next] = await armed();
    await phone.close();
    await phone.letPass(next.at! - phone.now());
    // Without a network the route can only come from the streets that were saved with the trip
    // above.
    await phone.offline();
    await phone.pressNotice(next);
    await phone.see('Route from your saved streets');

    await phone.close();
    await phone.online();
    // This request is made by the test itself, not by the app, to learn a share token and the name
    // the opened trip must show.
    const featured = await (await fetch(`${phone.address}/api/featured_trips`)).json();
    const { preference, trip } = featured.featured_trips[0];
    await phone.set.link(`mobile://share/${preference.share_token}`);
    await phone.see(trip.name);

    // Closed once more, so that the shared text has to start the app and doesn't reach one that is
    // already running.
    await phone.close();
    await phone.set.share('Porto in 3 days: Ribeira, port cellars, Serralves');
    await phone.see('Shared Text');
  },
  { android: 'only' },
);

journey(
  'the turns on the way to a stop are told aloud',
  async (phone) => {
    await phone.set.position(ROSSIO);
    await openTripOfToday(phone);
    await phone.press(/^Today, /);
    await phone.press('Navigate: Belém Tower');
    await phone.press('Velmora, also without a network');
    await phone.see(/^(Turn|Bear) (left|right) onto/);
    const fixes = fixesAlong(await streetsBetween(phone, ROSSIO, BELEM, 'walking'), 1.4);
    await phone.until('a turn is told', async () => {
      // Each look moves the phone one fix further and the clock by two seconds, as if someone
      // walked. The list shrinks from the front, so a turn has to be told before it is used up,
      // and the last fix must remain for the arrival below.
      await phone.set.position(fixes.shift()!);
      await phone.set.advance(2000);
      return (await phone.set.spoken()).some(({ text }) => /(left|right) onto/.test(text));
    });

    // Behind another app or with the screen off the phone tells nothing of the way.
    await phone.set.active(false);
    await phone.set.position(fixes.at(-1)!);
    await phone.set.active(true);
    await phone.see('Arrive at your destination');
  },
  { android: 'only' },
);

journey(
  'whoever forgets the time is called to the next stop, also by an app that has ended',
  async (phone) => {
    await openTripOfToday(phone);
    await phone.press(/^Today, /);
    await phone.see('Day 2 of 4');
    /** Stands still, and every now and then the system tells the app so. */
    const isCalledTo = (name: string) =>
      phone.until(`one is called to ${name}`, async () => {
        // Five minutes pass before each look, and the position is given again afterwards although
        // it hasn't changed. Only notices already shown count here, not those still waiting.
        await phone.letPass(5 * MINUTE);
        await phone.set.position(ROSSIO);
        const { shown } = await phone.set.notices();
        return shown.some(({ body }) => body.startsWith(`Head to ${name}`));
      });
    await phone.set.closeScreen();
    await isCalledTo('Belém Tower');

    await phone.close();
    await phone.letPass(90 * MINUTE);
    // The app was closed 90 minutes earlier, so it is this position that has to bring it back to
    // work.
    await phone.wakeAt(ROSSIO);
    await isCalledTo('MAAT');
    const { shown } = await phone.set.notices();
    // The notices were read again because isCalledTo hands none back. It has just seen one with
    // this beginning, so the search finds it.
    await phone.pressNotice(shown.find(({ body }) => body.startsWith('Head to MAAT'))!);
    await phone.see(/Where to\?$/);
  },
  { android: 'only' },
);

journey(
  'a call for help over a dead connection arrives while another app is in front',
  async (phone) => {
    await phone.set.position(ROSSIO);
    await openTripOfToday(phone);
    await phone.press('Check In');
    await phone.see('Hold for SOS');
    await phone.press('Share Protection Link');
    // The link has to be read before the alarm, as it is the only way the journey learns what a
    // follower is told.
    const link = await phone.read(/\/watch\/[\w-]+$/);
    // The fault holds a single call, so a further attempt by the app can get through while the
    // first one hangs.
    await phone.tell('misbehave', { match: '^.*/sos', hold: true, times: 1 });
    await phone.hold('Hold for SOS', 'Sending SOS…');
    await phone.set.active(false);
    await phone.until('who follows the link learns of it', async () => {
      await phone.set.advance(2000);
      // Asked by the test and not through the app, which is in the background by now. It looks for
      // a field whose name ends in _sos and is true.
      return /_sos":true/.test(await (await fetch(`${link}.json`)).text());
    });
    await phone.behave();
  },
  { android: 'only' },
);

journey(
  'the phone’s back button closes what lies on top, and leads back',
  async (phone) => {
    await openTripOfToday(phone);
    await phone.press('More actions');
    await phone.see('Save for offline use');
    // Each step back takes off one layer: first the menu, then the day, then the trip itself,
    // until the list with its button is there again.
    await phone.back();
    await phone.seeNoMore('Save for offline use');
    await phone.press(/^Today, /);
    await phone.see('Day 2 of 4');
    await phone.back();
    await phone.seeNoMore('Day 2 of 4');
    await phone.see('Peace of Mind');
    await phone.back();
    await phone.see('View Trip');
  },
  { android: 'only' },
);

/** Those that need nothing but their address. */
const PAGES = [
  ...['profile', 'notifications', 'downloads-storage', 'voice-choice', 'bookings'],
  ...['search', 'search/price-tracking', 'trip-concierge', 'agency-messages', 'navigation'],
  ...['live-translate', 'picture-translate', 'translation-history'],
  ...['group-translate', 'group-translate/host', 'group-translate/join'],
];

journey(
  'every page opens, every gesture is heard, and nothing asks for what the build lacks',
  async (phone) => {
    await openTripOfToday(phone);
    await phone.press(/^Today, /);
    await phone.see('Day 2 of 4');
    await phone.press('Edit');
    // Gestures are counted until there is at least one, because the handles appear only some time
    // after Edit is pressed.
    await phone.until('a finger can move the stops', async () => (await phone.gestures()) > 0);
    for (const page of PAGES) {
      await phone.set.link(`mobile://goto?path=/${page}`);
      await phone.set.advance(1000);
      await phone.gestures();
    }
    await phone.loadAll();
  },
  { android: 'only' },
);
