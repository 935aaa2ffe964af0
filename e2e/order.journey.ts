/*
 * Two phones of the same traveller change the order and the stops of one day, and both must end
 * with what the backend holds. openDay brings both to the same page and gives a way to read the
 * true order from the backend; listed and shows read it from a page; moved computes what to
 * expect. One journey orders offline while the other phone adds a stop, the other loses the answer
 * to an order and then lets a newer one follow.
 */
import { openPhone } from '../server/testing/phone';
import type { DayItinerary, Trip } from '../src/records/trip';
import { addStop } from './addStop';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** The first day of a trip of Maya's on two phones of hers. */
async function openDay(phone: Phone) {
  await signInAs(phone, 'maya');
  const { token, user } = await phone.tell('sample', { name: 'maya' });
  const backend = openPhone(phone.address, token);
  const list = `/users/${user.id}/user_trip_preferences`;
  const { trips } = await backend.get(list);
  // Picks the trip by its length, so Maya needs one of exactly three days, and its first day needs
  // at least three stops.
  const { id } = trips.find((trip: Trip) => trip.no_of_days === 3);
  const { day_itineraries: days } = (await backend.get(`${list}/${id}`)) as Trip;
  const path = `/day/${days![0].id}?tripId=${id}&tripType=user_trip&userId=${user.id}`;
  const other = await phone.another();
  await signInAs(other, 'maya');
  await Promise.all([phone, other].map((one) => one.open(path)));
  return {
    path,
    other,
    async names(): Promise<string[]> {
      // Asks the backend each time, so a comparison with the page is one between two separate
      // sources.
      const day: DayItinerary = await backend.get(`/user_day_itineraries/${days![0].id}`);
      return (day.destinations ?? []).map(({ name }) => name ?? '');
    },
  };
}

/** The stops as the page lists them. */
async function listed({ page }: Phone): Promise<string[]> {
  const more = page.getByRole('button', { name: /more stops?$/ });
  // A long day is folded, and the hidden stops would be missing from the comparison. The look
  // doesn't wait, so a short day passes straight on.
  if (await more.isVisible()) await more.click();
  const rows = await page
    .getByRole('button', { name: /^Details for (Stop \d+|Overnight): / })
    .all();
  const labels = await Promise.all(rows.map((row) => row.getAttribute('aria-label')));
  // Cuts off everything up to the first colon and everything from the first comma. “Details for
  // Stop 2: Alfama, 10:00” thus becomes “Alfama”.
  return labels.map((label) => label!.replace(/^.*?: |, .*/g, ''));
}

const shows = (phone: Phone, wanted: string[]) =>
  phone.until(`the list is ${wanted}`, async () => (await listed(phone)).join() === wanted.join());

/** Drags a stop by its handle to where another one is. */
async function drag(phone: Phone, name: string, to: string): Promise<void> {
  const { page } = phone;
  const size = page.viewportSize()!;
  const handle = (one: string) => page.getByRole('slider', { name: one, exact: true });
  const top = async (one: string) => (await handle(one).boundingBox())!.y;
  // The whole list is in sight, so that nothing scrolls, however long a busy machine takes to drag.
  await page.setViewportSize({ ...size, height: 1600 });
  // NaN equals nothing, so the first look can't pass. Each later look compares the previous height
  // with the new one, as the left side is read before the assignment; 310 followed by 310 means
  // that the list rests.
  let last = NaN;
  await phone.until('the list has come to rest', async () => last === (last = await top(to)));
  await handle(name).hover();
  // Measured after the hover, as hovering may still scroll the handle into sight.
  const goal = (await handle(to).boundingBox())!;
  await page.mouse.down();
  // The way is made in eight moves, so the page sees the stop pass over the others and not just
  // jump to its goal.
  await page.mouse.move(goal.x + goal.width / 2, goal.y + goal.height / 2, { steps: 8 });
  await page.mouse.up();
  await page.setViewportSize(size);
}

/**
 * Gives the order after a stop was dropped on another. The place is that of the goal in the full
 * list: in A, B, C, moving A to C gives B, C, A, and moving C to A gives C, A, B. Both names must
 * be in the list.
 */
const moved = (names: string[], name: string, to: string): string[] => {
  const others = names.filter((one) => one !== name);
  const at = names.indexOf(to);
  return [...others.slice(0, at), name, ...others.slice(at)];
};

journey(
  'a day that is ordered offline is the same on a phone that adds a stop to it',
  async (phone) => {
    const { path, other, names } = await openDay(phone);
    const before = await names();
    const [first, second, third] = before;

    await shows(phone, before);

    await phone.offline();
    await phone.press('Edit');
    await drag(phone, first, third);
    await phone.screenshot('order by hand');
    await phone.press('Save');
    // Still offline, so the new order shown here comes from the phone itself.
    await shows(phone, moved(before, first, third));
    await phone.see(/^You’ve changed this day\. Its text updates/);
    await phone.screenshot('text of before');

    await addStop(other, 'Bakery');
    // The new stop must be stored before the first phone returns. Its order then reaches a day
    // with a stop that it knew nothing of.
    await phone.until('the backend has it', async () => (await names()).includes('Bakery'));
    await phone.online();
    // With the first stop moved behind the third, the second one leads the list, which shows that
    // the offline order has arrived.
    await phone.until('both changes hold', async () => (await names())[0] === second);
    const after = await names();
    // Nobody tells the other phone of it while its page stays open.
    await other.open(path);
    await Promise.all([phone, other].map((one) => shows(one, after)));
  },
);

journey(
  'an order whose answer was lost doesn’t come back over a newer one',
  async (phone) => {
    const { path, other, names } = await openDay(phone);
    const before = await names();
    const [first, second, third] = before;
    // Orders by key and not by dragging: ArrowDown moves a stop one place on, Home brings it to
    // the front.
    const order = async (one: Phone, name: string, key: string) => {
      await one.press('Edit');
      await one.page.getByRole('slider', { name, exact: true }).press(key);
      await one.press('Save');
    };

    // No number of times is given, so repeated attempts stay unanswered too until the fault is
    // lifted.
    await phone.tell('misbehave', { match: '^/user_day.*/reorder_destinations', loseAnswer: true });
    await order(phone, first, 'ArrowDown');
    const once = moved(before, first, second);
    await phone.until('the order has arrived', async () => `${await names()}` === `${once}`);
    // The app ends before the fault does, so it can't learn that its order arrived.
    await phone.close();
    await phone.behave();

    await other.open(path);
    await shows(other, once);
    await order(other, third, 'Home');
    // From A, B, C the first order made B, A, C, and bringing C to the front makes C, B, A.
    const twice = moved(once, third, second);
    await phone.until('the next has, too', async () => `${await names()}` === `${twice}`);
    // This phone may still hold its unanswered order. Sent again now, it must not replace the
    // newer one.
    await phone.open(path);
    await shows(phone, twice);
    // The backend is read once more, after the first phone has been back, and the other page must
    // still agree with it.
    await shows(other, await names());
  },
  { expectedErrors: [/^Failed to load resource: net::/] },
);
