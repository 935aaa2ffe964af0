/*
 * Follows a painted map from its order to the film that plays on it, and then through a second
 * painting. The journey listens to the page's requests to count the orders, opens the map picker
 * by a notice, and lets the simulated time pass that the backend needs. Between the steps it
 * checks what the picker and the film say while a painting is in work and when it is done.
 */
import { CHAPTER_SECONDS } from './anyPhone';
import { journey } from './harness';
import { signInAs } from './signInAs';

/** Longer than a backend takes for one that plans on call. */
const PAINTED = 2 * CHAPTER_SECONDS * 1000;

journey(
  'a map is painted once, and the film plays on it',
  async (phone) => {
    await signInAs(phone, 'maya');
    // Filled by the listener below, which has to be in place before the first order goes out.
    const orders: string[] = [];
    phone.page.on('request', (call) => {
      if (call.method() === 'POST' && call.url().endsWith('/styled_maps'))
        orders.push(call.postDataJSON().style);
    });
    await phone.open('/my-trips');
    await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
    await phone.see('Fly along the route');
    // Where one stays for days, a film begins with one of them. The notice means the trip's own map.
    const [, trip] = /user-trip\/(\d+)/.exec(phone.page.url()) ?? [];
    const asked = { screen: 'user_trip', user_trip_preference_id: trip, open_map_picker: true };
    // Handed over as a notice that was tapped, which opens the picker on this trip.
    await phone.set.push(asked, { tapped: true });
    await phone.see(/ left this month/);
    await phone.see(/, Overview, /);
    // Two clicks in quick succession must lead to one order; the count below checks that.
    await phone.control('Watercolor, Create').dblclick();
    await phone.see('Watercolor, Painting…');
    await phone.see('28 of 30 left this month');
    await phone.screenshot('painted maps in work');
    // Let pass only after the state in work was seen, as the painting would be done otherwise.
    await phone.letPass(PAINTED);
    await phone.see('Watercolor: view full screen');
    // Only orders in this style count, so one in another style wouldn't fail the check.
    if (orders.filter((style) => style === 'watercolor').length !== 1)
      throw new Error(`Ordered: ${orders.join()}`);
    await phone.press('Watercolor');
    await phone.screenshot('painted maps');
    await phone.page.keyboard.press('Escape');
    await phone.see(/^\S+.* · Watercolor$/);
    await phone.set.advance(8000);
    await phone.screenshot('film on a painted map');

    // The old painting is gone with that.
    await phone.press('Animation Style');
    await phone.press('Watercolor: view full screen');
    await phone.press('Paint again');
    await phone.press('Re-create');
    await phone.see('Watercolor, Painting…');
    // The picker is closed while the painting is still in work, so that the film has to say so
    // itself.
    await phone.page.keyboard.press('Escape');
    await phone.see('We’re painting this map again…');
    await phone.screenshot('film while its map is painted again');
    await phone.letPass(PAINTED);
    // The notice has to go by itself once the new painting is there, without the film being opened
    // again.
    await phone.seeNoMore('We’re painting this map again…');
    await phone.see(/^\S+.* · Watercolor$/);
  },
  { plansOnCall: true },
);
