/*
 * Follows one map pin with a photo from a long press made offline, through a sign-out that waits
 * for its upload, to the backend and back onto the screen. The app is driven through `phone`,
 * while `openPhone` asks the backend directly, so the final count doesn't rest on what the app
 * shows. The order carries the test: the pin is made without a network, the sign-out is chosen
 * while it still waits, and only then does the network return.
 */
import type { SentPin } from '../src/records/pin';
import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** Holds a finger on the map that fills the screen, below all of its markers. */
async function pressLong({ page, set }: Phone): Promise<void> {
  // Half the width and four fifths of the height: on a screen of 360 by 640 the finger lands at
  // 180, 512.
  const { width, height } = page.viewportSize()!;
  await page.mouse.move(width / 2, height * 0.8);
  await page.mouse.down();
  // The app's clock is moved while the button is down, so its timer for a long press runs out
  // without a real second passing.
  await set.advance(1000);
  await page.mouse.up();
}

journey('a pin with a photo that was dropped offline reaches the backend once', async (phone) => {
  await signInAs(phone, 'maya');
  const picture = await fetch(`${phone.address}/pictures/city/lisbon.png`);
  // The bytes are kept in memory and given to the file chooser later, so no picture file is needed
  // on disk.
  const buffer = Buffer.from(await picture.arrayBuffer());

  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await phone.press(/^Details for Day 1/);
  await phone.press('Open the map full screen');
  // Until the map is drawn, something else lies over its markers.
  await phone
    .control(/^Stop 1: /)
    .last()
    .click({ trial: true });
  await phone.offline();
  await pressLong(phone);
  await phone.see('Add a pin here');
  // The chooser is listened for before the press that opens it, or its event could be missed.
  const chooser = phone.page.waitForEvent('filechooser');
  await phone.press('Library');
  await (await chooser).setFiles({ name: 'tram.png', mimeType: 'image/png', buffer });
  await phone.see('1 of 5');
  await phone.type('Note', 'The last tram');
  await phone.type('Search pins', 'tram');
  await phone.press('Tram');
  await phone.see(/^Pin saved/);
  await phone.press('OK');
  await phone.see(/^Map pin: Tram, 1 photo, Waiting to upload/);
  await phone.screenshot('pin offline');

  // Noted before the journey leaves the day: the address leads back to it after the new sign-in,
  // and holds the day's number for the backend.
  const day = new URL(phone.page.url());
  await phone.open('/profile');
  await phone.press('Sign out');
  await phone.see(/^Only on this phone so far: 1 pin and 1 photo\./);
  await phone.screenshot('pin sign-out');
  await phone.press('Wait until it’s sent');
  await phone.see(/^You’ll be signed out as soon as this is sent: 1 pin and 1 photo\.$/);
  await phone.screenshot('pin awaited');
  // The choice stands, wherever the traveller is by then.
  await phone.open('/my-trips');
  await phone.online();
  // The sign-out chosen before must come only after the sending, which needs the network that has
  // just returned.
  await phone.see('Nothing is left to send, and you’re signed out.');
  await phone.press('OK');
  await phone.see(/Where to\?$/);

  await signInAs(phone, 'maya');
  await phone.open(day.pathname + day.search);
  const { token } = await phone.tell('sample', { name: 'maya' });
  const backend = openPhone(phone.address, token);
  // A path with "day/12" in it gives "12".
  const [, dayId] = /day\/(\d+)/.exec(day.pathname) ?? [];
  const sent = async (): Promise<SentPin[]> =>
    (await backend.get(`/user_day_itineraries/${dayId}/map_pins.json`)).pins;
  // No pin yet, or a pin whose photo is still on its way, both count as false, and the wait goes
  // on.
  await phone.until('the photo is at the backend', async () => !!(await sent())[0]?.photos.length);
  // The closing `$` matters: while the pin waited, its name went on with "Waiting to upload",
  // which this pattern refuses.
  await phone.press(/^Map pin: Tram, 1 photo$/);
  await phone.see('Photo 1 of 1');
  const { page } = phone;
  const upright = page.viewportSize()!;
  await page.setViewportSize({ width: 800, height: 360 });
  await phone.until('photo and note stand side by side, in sight', async () => {
    const sheet = page.getByRole('dialog', { name: 'Tram' });
    const photo = await sheet.getByLabel('Photo 1 of 1').first().boundingBox();
    const note = await sheet.getByRole('textbox', { name: 'Note' }).boundingBox();
    if (!photo || !note) return false;
    // The note must begin right of the photo's edge: a photo at 20 that is 300 wide ends at 320,
    // so a note at 340 passes. The photo's bottom and the note's top must both lie above 360, the
    // height of the screen.
    return note.x > photo.x + photo.width && Math.max(photo.y + photo.height, note.y) < 360;
  });
  await phone.screenshot('pin sideways');
  await page.setViewportSize(upright);
  await phone.press('View full screen');
  await phone.see('🚊 The last tram');
  await phone.screenshot('pin photo');
  // Asked again at the very end. A second upload would show as another pin or as two photos, and
  // the comparison as text allows neither.
  const pins = await sent();
  const told = pins.map(({ icon_key, note, photos }) => [icon_key, note, photos.length]);
  if (JSON.stringify(told) !== '[["tram","The last tram",1]]')
    throw new Error(`The backend has ${JSON.stringify(told)}`);
});
