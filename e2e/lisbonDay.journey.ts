/*
 * Plays one whole day: a plan of one's own is mended the evening before, saved in the morning,
 * followed offline by car, and changed on the way with a new stop and a pin. The steps build on
 * each other: the copy and the alarms have to be on the phone before the network goes, and what
 * was made offline waits there until it returns. At the end `backend` asks the server directly,
 * beside the app, what has arrived.
 */
import type { SentPin } from '../src/records/pin';
import { openPhone } from '../server/testing/phone';
import { addStop } from './addStop';
import { driveThere, driveWithMissedTurn, takeTheCar } from './drive';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { say } from './say';
import { signInAs } from './signInAs';

const HOTEL = { latitude: 38.7139, longitude: -9.1394 };
/**
 * Day 1 holds the trouble: the monastery is planned for 18:30 but closes at 18:00. Moved earlier,
 * it becomes stop 2, before the lunch.
 */
const OWN_PLAN = `Lisbon, 9 to 11 December 2026
Day 1
10:00 LX Factory
14:00 Lunch at Time Out Market
18:30 Jerónimos Monastery
20:30 Dinner at Cervejaria Trindade
Day 2
10:00 São Jorge Castle
Day 3
10:00 Lisbon Oceanarium`;

/** Presses what rings next, when its time has come. */
async function followNextAlarm(phone: Phone): Promise<void> {
  // Takes the first of the waiting notices, so at least one has to be armed by now.
  const [next] = (await phone.set.notices()).waiting;
  // Measured by the page's clock, not by that of the test, as the two can differ. An alarm for
  // 9:00 at 8:15 advances the phone by 2,700,000 ms.
  await phone.set.advance(next.at! - (await phone.page.evaluate(() => Date.now())));
  await phone.press(`${next.title}: ${next.body}`);
  await takeTheCar(phone);
  await phone.see(/^Turn (left|right) onto/);
}

/** Marks on the large map what is worth remembering. */
async function pinWithPhoto(phone: Phone): Promise<void> {
  const picture = await fetch(`${phone.address}/pictures/city/lisbon.png`);
  const buffer = Buffer.from(await picture.arrayBuffer());
  await phone.press('Open the map full screen');
  // A trial clicks nothing. It waits until the marker is visible, stands still and could be hit,
  // so the finger doesn't come down on a map that is still moving.
  await phone
    .control(/^Stop 1: /)
    .last()
    .click({ trial: true });
  const { width, height } = phone.page.viewportSize()!;
  // In the middle and low on the screen: at 360 by 640 this is the point 180, 512.
  await phone.page.mouse.move(width / 2, height * 0.8);
  await phone.page.mouse.down();
  // The second has to pass between down and up, or it would be a tap and not a long press.
  await phone.set.advance(1000);
  await phone.page.mouse.up();
  await phone.see('Add a pin here');
  await giveFiles(phone, 'Library', { name: 'tarts.png', mimeType: 'image/png', buffer });
  await phone.see('1 of 5');
  await phone.type('Note', 'Best tarts');
  await phone.type('Search pins', 'tram');
  await phone.press('Tram');
  // Without a network the pin is complete on the phone, photo included, and says that it still has
  // to be sent.
  await phone.see(/^Map pin: Tram, 1 photo, Waiting to upload/);
  await phone.press('Close the map');
}

journey('a day in Lisbon, most of it without a network', async (phone) => {
  await signInAs(phone, 'noah');
  const { token } = await phone.tell('sample', { name: 'noah' });
  const backend = openPhone(phone.address, token);
  await phone.set.position(HOTEL);
  await phone.open('/profile');
  // The app still speaks German here. The language for dictation is chosen first, because these
  // labels turn English with the second choice; the two are independent, and he keeps dictating in
  // German.
  await phone.press(/^Diktiersprache/);
  await phone.press('🇩🇪 Deutsch');
  await phone.press(/^Sprache\b/);
  await phone.press('🇺🇸 English');

  // The evening before: a plan of one's own, in which a monastery closes too early.
  await phone.open();
  await phone.type('Where would you like to go?', OWN_PLAN);
  await phone.press('Plan Trip');
  await phone.press('I Agree & Continue');
  await phone.press(/^Details for Day 1/);
  await phone.press('Visit it earlier');
  await phone.see(/^Details for Stop 2: Jerónimos Monastery/);
  await phone.seeNoMore(/^Closes at 18:00/);

  // In the morning. He goes on speaking German to the app.
  await phone.press('Voice');
  await say(phone, 'Was machen wir heute?');
  await phone.see(/^Heute bist du in Lissabon. Auf dem Plan: LX Factory, Jerónimos/);
  await phone.screenshot('lisbon day asked');
  await phone.press('My Trips');
  await phone.press('View Trip');
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await saveTrip(phone);
  // The next alarm is followed offline, so it has to be armed before the network goes.
  await phone.until('today’s alarms are armed', async () =>
    (await phone.set.notices()).waiting.some(({ title }) => title.startsWith('Leave by')),
  );

  await phone.offline();
  await followNextAlarm(phone);
  // Where this drive ends is where the one to dinner begins.
  const there = await driveThere(phone, HOTEL);
  await phone.press('End');

  // A closed door gives way to something else, and the place tells its story.
  await phone.open('/my-trips');
  await phone.press('View Trip');
  await phone.press(/^Today, /);
  await phone.see('You’re at Jerónimos Monastery');
  await phone.screenshot('lisbon day at the door');
  await phone.press('Close');
  await addStop(phone, 'Pastéis');
  await phone.see(/^Stop saved on this phone/);
  await pinWithPhoto(phone);
  // The drive has already spoken, so it takes more than this number to show that the guide does.
  const said = (await phone.set.spoken()).length;
  await phone
    .control(/^Guide me/)
    .first()
    .click();
  await phone.press('Read the notes aloud');
  await phone.until('the guide speaks', async () => (await phone.set.spoken()).length > said);
  await phone.press('Close');

  await phone.press('Navigate: Cervejaria Trindade');
  await takeTheCar(phone);
  await driveWithMissedTurn(phone, there, 'lisbon day dinner');
  await phone.press('End');

  // At the hotel everything reaches the backend, once.
  await phone.set.position(HOTEL);
  await phone.online();
  // Taken from the address of the day that is open, such as 42 from `day/42`, to ask the backend
  // for the same day.
  const [, dayId] = /day\/(\d+)/.exec(phone.page.url()) ?? [];
  const own = async (): Promise<string> => {
    const { destinations } = await backend.get(`/user_day_itineraries/${dayId}`);
    // Leaves out the stops of the plan that aren't marked as custom. Joined to one text, a stop
    // that was sent twice would read “Pastéis,Pastéis” and not match.
    return destinations
      .filter(({ stop_kind }: { stop_kind?: string }) => stop_kind === 'custom')
      .map(({ name }: { name: string }) => name)
      .join();
  };
  await phone.until('the new stop is at the backend', async () => (await own()) === 'Pastéis');
  const pins = async (): Promise<string> => {
    const { pins: sent } = await backend.get(`/user_day_itineraries/${dayId}/map_pins.json`);
    // Note and number of photos in one text: a pin without its photo would give “Best tarts: 0”.
    return (sent as SentPin[]).map(({ note, photos }) => `${note}: ${photos.length}`).join();
  };
  await phone.until('the pin is there once', async () => (await pins()) === 'Best tarts: 1');
});
