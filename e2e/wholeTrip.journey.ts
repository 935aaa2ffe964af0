import { addStop } from './addStop';
import { driveWithMissedTurn } from './drive';
import { noteStops, notedStops } from './filmStops';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { sharedTrip } from './sharedTrip';
import { signInAs } from './signInAs';

const TRIP = '4 days in Lisbon';
const HOTEL = 'Hotel Mundial';
const AT_HOTEL = { latitude: 38.7157, longitude: -9.1363 };
const AT_DINNER = { latitude: 38.7123, longitude: -9.1425 };
const HOUR = 3_600_000;
const DAY = 24 * HOUR;

function expectSame(what: string, here: unknown, there: unknown): void {
  const [one, other] = [here, there].map((value) => JSON.stringify(value));
  if (one !== other) throw new Error(`${what}: ${one} here, and ${other} there`);
}

/** The words on the screen that look like this. */
const shown = (phone: Phone, words: RegExp): Promise<string> =>
  phone.page.getByText(words).filter({ visible: true }).first().innerText();

/** A sum of money, however it is written. */
const sumIn = (text: string): number => Number(/\d[\d,]*(\.\d+)?/.exec(text)![0].replace(',', ''));

async function sumAt(phone: Phone, label: string): Promise<number> {
  const row = phone.page.getByText(label, { exact: true }).filter({ visible: true }).last();
  return sumIn((await row.locator('..').innerText()).replace(label, ''));
}

async function openTrip(phone: Phone): Promise<void> {
  await phone.press('My Trips');
  await phone.see('Upcoming');
  await phone.page.getByRole('heading', { name: TRIP }).filter({ visible: true }).click();
  await phone.see('Lisbon, Portugal');
}

async function openAction(phone: Phone, name: string): Promise<void> {
  await phone.press('More actions');
  await phone.press(name);
}

const closeSheet = (phone: Phone, name: string): Promise<void> =>
  phone.page.getByRole('dialog', { name }).getByRole('button', { name: 'Close' }).click();

async function planForFebruary(phone: Phone): Promise<void> {
  await phone.press('Add to My Trips');
  await phone.press('View Trip');
  await phone.see('Documents');
  await phone.press('My Trips');
  await phone.press(/^Change dates, Dec 8/);
  for (let month = 0; month < 2; month++) await phone.press('Next');
  await phone.press(/February 20, /);
  await phone.press('Save dates');
  await phone.see(/^Feb 20/);
}

async function trackPrices(phone: Phone): Promise<void> {
  await openTrip(phone);
  await phone.press('Flights and stays');
  await phone.type('Leaving from', 'London');
  await phone.press('Track prices');
  await phone.see(HOTEL);
  await phone.screenshot('whole trip tracked');
}

/** Answers what the hotel calls the booking, and what was paid. */
async function bookWhatFell(phone: Phone): Promise<{ reference: string; paid: number }> {
  await phone.press(/^Notifications, \d/);
  await phone.press(new RegExp(`^New, The price fell by \\d+%, ${HOTEL}`));
  await phone.see(/% below start$/);
  const told = sumIn(await shown(phone, /^\D+\d+ total/));
  await phone.screenshot('whole trip cheaper');
  await phone.press('Book now (live price)');
  await phone.see('Select a room');
  await phone.press('Book Now');
  await phone.press('Book on Velmora');
  await phone.see('Guest 1');
  expectSame('The price that fell', told, Math.round(await sumAt(phone, 'Room rate')));
  for (const [field, text] of [
    ['First name', 'Eve'],
    ['Last name', 'Novak'],
    ['Email', 'eve@example.com'],
  ])
    await phone.page.getByRole('textbox', { name: field }).last().fill(text);
  await phone.press(/^Pay /);
  await phone.press('Card that works');
  await phone.see('You’re booked!');
  await phone.screenshot('whole trip booked');
  const booking = {
    reference: await shown(phone, /^[A-Z0-9]{6}$/),
    paid: await sumAt(phone, 'Total'),
  };
  await phone.press('Done');
  return booking;
}

/** The receipt goes to the papers, and from there to what the trip has cost. */
async function keepReceipt(phone: Phone, paid: number): Promise<void> {
  await openAction(phone, 'Documents');
  await phone.press('Receipt');
  const buffer = Buffer.from(`${HOTEL}\nTotal EUR ${paid}`);
  await giveFiles(phone, 'Choose File', { name: 'hotel.txt', mimeType: 'text/plain', buffer });
  await phone.see(/^Added to Real Cost/);
  await phone.letPass(3000);
  await closeSheet(phone, 'Documents');
  await openAction(phone, 'Real Cost');
  await phone.see('Cost by Category');
  expectSame('The hotel', paid, await sumAt(phone, 'Total'));
  await phone.screenshot('whole trip costs');
  await closeSheet(phone, 'Real Cost');
}

async function getAssistant(phone: Phone): Promise<void> {
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.press('Voice');
  await phone.press(/^Translate/);
  await phone.press(/^Picture Translation/);
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
}

const minutesOf = (time: string): number => {
  const [hours, minutes] = time.split(':').map(Number);
  return 60 * hours + minutes;
};

/** Whoever leaves when the alarm says so is there when the day's text says so. */
async function followAlarm(phone: Phone): Promise<void> {
  await phone.until('alarms are armed', async () => !!(await phone.set.notices()).waiting.length);
  const [{ title, body, at }] = (await phone.set.notices()).waiting;
  const [, stop, travel] = /^Head to (.+) — about (\d+) min/.exec(body)!;
  const [from] = (await shown(phone, new RegExp(`^\\d\\d:\\d\\d–.*${stop}`))).split('–');
  const early = minutesOf(from) - minutesOf(title.replace('Leave by ', '')) - Number(travel);
  if (early < 0 || early >= 5) throw new Error(`“${title}. ${body}” to be there at ${from}`);

  await phone.set.advance(at! - (await phone.page.evaluate(() => Date.now())));
  await phone.screenshot('whole trip alarm');
  await phone.press(`${title}: ${body}`);
  await phone.see('Route from your saved streets');
  await phone.see(stop);
  await phone.press('End');
}

async function readMenu(phone: Phone): Promise<void> {
  await phone.press('Voice');
  await phone.press(/^Translate/);
  await phone.press(/^Picture Translation/);
  await phone.press('Skip');
  // It begins with what is spoken on the trip.
  await phone.press('Source Language: Português');
  await phone.press('中文, Chinese');
  await giveFiles(phone, 'Gallery', 'e2e/pictures/chineseMenu.jpg');
  await phone.see(/Spicy chicken with peanuts/);
  await phone.see(/Contains.*peanut/i);
  await phone.screenshot('whole trip menu');
  await phone.press('Back');
}

/** Family sees that the traveller is where they sleep. */
async function sayGoodNight(phone: Phone): Promise<void> {
  await phone.press('Check In');
  await phone.press('Share Protection Link');
  await phone.see(/\/watch\/[\w-]+$/);
  const { pathname } = new URL(await shown(phone, /\/watch\/[\w-]+$/));
  await phone.press('Check in now');
  await phone.see(/^Checked in, but nobody gets updates/);
  await phone.press('Close');
  const mother = await phone.another();
  await mother.open(pathname);
  await mother.see(new RegExp(`near ${HOTEL}$`));
  await mother.screenshot('whole trip family');
  await mother.close();
}

/** Those on the map of the open day, without the bed. */
async function stopsOfDay(phone: Phone): Promise<string[]> {
  const stops = phone.page.getByRole('button', { name: /^Stop \d+: / });
  // On a busy machine the page below is still seen while this one opens.
  await stops.first().waitFor();
  return stops.evaluateAll((all) =>
    all.map((one) => one.getAttribute('aria-label')!.split(': ')[1]),
  );
}

async function stopsOfFilm(phone: Phone): Promise<string[]> {
  await noteStops(phone);
  await phone.press('Fly along the route');
  await phone.see('Pause');
  await phone.set.advance(90_000);
  await phone.see('Play');
  await phone.screenshot('whole trip film');
  const names = (await notedStops(phone)).map((stop) => stop.split(': ')[1]);
  await phone.press('Close');
  return [...new Set(names)].filter((name) => name !== HOTEL);
}

async function stopsOfPoster(phone: Phone): Promise<string[]> {
  await openAction(phone, 'Posters');
  const stops = phone.page
    .getByRole('button')
    .and(phone.page.getByTestId(/^itinerary-map-day-stop/));
  await stops.first().scrollIntoViewIfNeeded();
  await phone.screenshot('whole trip poster');
  // The last one says how one goes there.
  return stops.evaluateAll((all) =>
    all.map((one) => one.getAttribute('aria-label')!.replace(/ \p{Extended_Pictographic}.*/u, '')),
  );
}

journey('a trip from a friend’s link to its poster', async (phone) => {
  await signInAs(phone, 'adam');
  await phone.open(await sharedTrip(phone, TRIP));
  await planForFebruary(phone);
  await trackPrices(phone);

  await phone.close();
  await phone.letPass(4 * DAY);
  await phone.open('/');
  const { reference, paid } = await bookWhatFell(phone);
  await openTrip(phone);
  await phone.press(/^Details for Day 2/);
  await phone.see(`Overnight: ${HOTEL}`);
  await phone.see(`Booked · ${reference}`);
  await phone.screenshot('whole trip tonight');
  await keepReceipt(phone, paid);
  await openAction(phone, 'Save for offline use');
  await saveTrip(phone);
  await getAssistant(phone);
  await phone.offline();

  // The second morning in Lisbon.
  await phone.close();
  await phone.letPass(70 * DAY - 3 * HOUR);
  await phone.open('/');
  await phone.set.position(AT_HOTEL);
  await phone.press(new RegExp(`^${TRIP} — today`));
  await phone.press(/^Today, /);
  await followAlarm(phone);
  await readMenu(phone);

  await openTrip(phone);
  await phone.press(/^Today, /);
  await phone.see('Day 2 of 4');
  await addStop(phone, 'Pastéis');
  await phone.see(/^Stop saved on this phone/);
  await phone.set.position(AT_DINNER);
  await phone.press(`Navigate: ${HOTEL}`);
  await phone.press(/^Travel mode/);
  await phone.press('By car');
  await driveWithMissedTurn(phone, AT_DINNER, 'whole trip', 100);
  await phone.press('End');

  await phone.online();
  await phone.press('Back');
  await sayGoodNight(phone);
  await phone.press(/^Today, /);
  await phone.see('Stop 3: Pastéis');
  const stops = await stopsOfDay(phone);
  expectSame('The stops of the film', stops, await stopsOfFilm(phone));
  expectSame('The stops of the poster', stops, await stopsOfPoster(phone));
});
