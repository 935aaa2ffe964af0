/*
 * Plans trips as a traveller does and checks that the page holds together while parts of it are
 * late, missing or replaced. The first journey keeps the map from loading, then takes the network
 * away, first without and then with a saved copy, and ends at a trip that doesn't exist. The
 * second releases a long plan step by step and checks that the day being read keeps its place on
 * the screen. plan gives the path of the new trip, which save needs to write the copy.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

async function plan(phone: Phone, request: string, { asksConsent = false } = {}): Promise<string> {
  await phone.type(/Where would you like to go/, request);
  await phone.press('Plan Trip');
  if (asksConsent) await phone.press('I Agree & Continue');
  // Waits for an address that ends in a number, so the path handed back is that of the finished
  // move, such as /trip/123.
  await phone.page.waitForURL(/\/trip\/\d+$/);
  return new URL(phone.page.url()).pathname;
}

/** Puts the trip on the phone as a download would. */
async function save(phone: Phone, path: string): Promise<void> {
  // Runs inside the page, so it sees nothing of the test but the address passed to it: /trip/123
  // becomes /trips/123. It loads the trip itself and therefore needs the network.
  await phone.page.evaluate(
    async (address) => {
      const trip = await (await fetch(address)).json();
      const days: { day_index: number }[] = trip.day_itineraries;
      const root = await navigator.storage.getDirectory();
      const documents = await root.getDirectoryHandle('documents', { create: true });
      const folder = await documents.getDirectoryHandle('offline_trips', { create: true });
      const file = await folder.getFileHandle(`trip_${trip.id}.json`, { create: true });
      const out = await file.createWritable();
      await out.write(
        JSON.stringify({
          trip,
          dayItineraries: days.map((day) => [day.day_index, day]),
          version: 1,
        }),
      );
      // What was written takes effect in the file only when the stream is closed.
      await out.close();
    },
    `/trips/${path.split('/').pop()}`,
  );
}

journey(
  'a planned trip opens whole, and from its copy where there is no network',
  async (phone) => {
    const mapStyles = /maplibre-gl\.css/;
    // The handler neither answers nor ends the request, so the style sheet of the map stays under
    // way for the whole journey.
    await phone.page.route(mapStyles, () => undefined);
    // Begun before the trip is planned, because a request made earlier would be missed. It is
    // awaited once the trip has its address.
    const mapBegins = phone.page.waitForRequest(mapStyles);
    const path = await plan(phone, '5 days in Lisbon with food and art, travelling with two kids');
    await mapBegins;
    await phone.drawn();
    // Looks once without waiting: the days have to be there while the map still loads.
    if (!(await phone.control(/^Details for Day 2/).isVisible()))
      throw new Error('The trip went away while its map was loading');
    await phone.see('5 days in Lisbon');
    await phone.see(/2\sadults,\s2\skids/);
    await phone.press(/^Foodie: /);
    await phone.see('Time Out Market');
    await phone.press('Back');
    await phone.see('Hotel Mundial');
    await phone.press(/Details for Day 2: .*Belém/);
    await phone.see('Belém Tower');
    await phone.press('Back');

    await phone.offline();
    await phone.see('Hotel Mundial');
    // Opened anew without a copy, the page can only say so. With the network back, the trip must
    // appear in the same page.
    await phone.open(path);
    await phone.see(/This trip is not available offline/);
    await phone.press('Try again');
    await phone.online();
    await phone.see('Hotel Mundial');

    await save(phone, path);
    await phone.offline();
    await phone.open(path);
    await phone.see('You’re looking at the copy on your phone.');
    await phone.see('Hotel Mundial');

    await phone.online();
    await phone.open('/trip/987654');
    // The clock moves on by six seconds in three steps, to give the page time for further attempts
    // before it gives the trip up.
    for (let i = 0; i < 3; i++) await phone.set.advance(2000);
    await phone.see('This trip is gone');
  },
);

journey(
  'a long trip is read while it is written, and nothing moves under the reader',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open('/plan');
    await plan(phone, '12 days in Italy', { asksConsent: true });
    await phone.see(/Writing chapter 1 of 3/);
    // Markers of the map have such names too, and stand before the chapters.
    const day = phone.control(/^Day 2\b/).last();
    await phone.letPlan(1);
    // The day is brought into sight before it is measured, as the check is about what the reader
    // is looking at.
    await day.scrollIntoViewIfNeeded();
    await phone.drawn();
    // While the page is replaced the day may have no box. NaN then fails the comparison below, and
    // the wait goes on; a difference of up to two pixels passes.
    const top = async () => (await day.boundingBox())?.y ?? NaN;
    const before = await top();
    await phone.letPlan(2);
    // The traveller's own copy of the finished trip takes over.
    await phone.page.waitForURL(/user-trip/);
    await phone.see('Route');
    await phone.until(
      'the day stands where it stood',
      async () => Math.abs((await top()) - before) <= 2,
    );

    await phone.press(/^Venice/);
    await phone
      .control(/^Day 9\b/)
      .last()
      .click();
    await phone.see('Day 9 of 12');
  },
  { plansOnCall: true },
);
