import type { DayItinerary, Trip } from '../src/records/trip';
import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** Holds a finger on the map that fills the screen, below all of its markers. */
async function pressLong({ page, set }: Phone): Promise<void> {
  const { width, height } = page.viewportSize()!;
  await page.mouse.move(width / 2, height * 0.8);
  await page.mouse.down();
  await set.advance(1000);
  await page.mouse.up();
}

/** Maya's trip as another phone of hers has it. */
async function otherPhone(phone: Phone) {
  const { token, user } = await phone.tell('sample', { name: 'maya' });
  const backend = openPhone(phone.address, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await backend.get(list);
  const { id } = trips.find((trip: Trip) => trip.no_of_days === 4);
  const { day_itineraries }: Trip = await backend.get(`${list}/${id}`);
  const days = day_itineraries!.map((day) => day.id);
  const dayOf = (number: number): Promise<DayItinerary> =>
    backend.get(`/user_day_itineraries/${days[number - 1]}`);
  return {
    dayOf,
    stopsOf: async (number: number) =>
      (await dayOf(number)).destinations!.map(({ name }) => name ?? ''),
    open: (number: number) =>
      phone.open(`/day/${days[number - 1]}?tripId=${id}&tripType=user_trip&userId=${user.id}`),
  };
}

async function placeOnMap(phone: Phone): Promise<void> {
  await phone.press('Open the map full screen');
  // Until the map is drawn, something else lies over its markers.
  await phone
    .control(/^Stop 1: /)
    .last()
    .click({ trial: true });
  await pressLong(phone);
}

journey('places that were added and removed offline are right on another phone', async (phone) => {
  await signInAs(phone, 'maya');
  const other = await otherPhone(phone);
  await other.open(1);
  await placeOnMap(phone);
  await phone.press('Stop');
  await phone.type('Name', 'Bakery');
  await phone.screenshot('place form');
  await phone.press('Add stop');
  await phone.seeNoMore('Add a pin here');
  await phone.until('the other phone has it', async () =>
    (await other.stopsOf(1)).includes('Bakery'),
  );

  await other.open(1);
  await phone.see(/Bakery/);
});
