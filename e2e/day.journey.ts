import type { Locator } from 'playwright-core';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

const DAYS = 4;

/** The day with its map, its stops, and pictures that are really drawn. */
async function seeWholeDay(phone: Phone, day: number): Promise<void> {
  await phone.see(`Day ${day} of ${DAYS}`);
  await phone.see('Offline map');
  // Until the map is drawn, something else lies over its markers.
  await phone.control(/^Stop 1: /).click({ trial: true });
  await phone.see(/^Attractions/);
  await phone.page.waitForFunction(() => {
    const drawn = [...document.images].filter((image) => image.checkVisibility() && image.complete);
    return drawn.length > 2 && drawn.every(({ naturalWidth }) => naturalWidth > 0);
  });
}

async function isInSight({ page }: Phone, what: Locator): Promise<boolean> {
  const box = await what.boundingBox();
  return !!box && box.y > 0 && box.y + box.height < page.viewportSize()!.height;
}

journey('a traveller reads a trip day by day, and again without a network', async (phone) => {
  await phone.type('Where would you like to go?', '4 days in Lisbon with food and art');
  await phone.press('Plan Trip');
  await phone.press(/^Details for Day 1/);
  await phone.see('Day 1 of 4');
  await phone.see(/^\d\d:\d\d–/);
  // What else there is to do and to eat near its stops, and where.
  await phone.control(/^Attractions/).scrollIntoViewIfNeeded();
  await phone.see(/^Book Now: /);
  await phone.press('Restaurants in This Area');
  const table = phone.control(/^Book: /).first();
  await table.waitFor();
  const restaurant = (await table.getAttribute('aria-label'))!.replace('Book: ', '');
  await phone.press('Map');
  await phone.control(restaurant).waitFor();
  await phone.screenshot('restaurants');
  await phone.press('Next');
  await phone.see('Day 2 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 3 of 4');
  await phone.press(/^Next day/);
  await phone.see('Day 4 of 4');
  // The list of the day leads to each stop, and the stop back to the map.
  await phone.press(/^Attractions/);
  await phone.press(/^Details for Stop 2/);
  const address = phone.control(/: show on the map$/).nth(1);
  await phone.until('the second stop is in sight', () => isInSight(phone, address));
  await phone.screenshot('last day');
  await address.click();
  await phone.until('the map is in sight', () => isInSight(phone, phone.control(/^Stop 2: /)));

  await phone.press('Back');
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await phone.press('Download the trip');
  await phone.see('Saved on this phone');
  await phone.press('OK');
  await phone.offline();
  await phone.page.reload();
  await phone.see(/looking at the copy on your phone/);
  await phone.press(/^Details for Day 1/);
  for (let day = 1; day < DAYS; day++) {
    await seeWholeDay(phone, day);
    await phone.press(/^Next day/);
  }
  await seeWholeDay(phone, DAYS);
  await phone.screenshot('last day offline');
  // A day that was open when the phone was restarted is there as well.
  await phone.page.reload();
  await seeWholeDay(phone, DAYS);
});

journey('a link to a day that is gone leads to its trip', async (phone) => {
  await phone.type('Where would you like to go?', '2 days in Rome');
  await phone.press('Plan Trip');
  await phone.see(/^Details for Day 1/);
  const [, kind, id] = /\/(trip|user-trip)\/(\d+)/.exec(phone.page.url()) ?? [];
  await phone.open(`/day/999999?tripId=${id}&tripType=${kind.replace('-', '_')}`);
  await phone.see('Day itinerary not found');
  await phone.screenshot('day not found');
  await phone.press('Open the trip');
  await phone.see(/^Details for Day 1/);
  await phone.open('/day/nonsense');
  await phone.see('Day itinerary not found');
});

journey('a day goes by train for who says so, until it is left to the app again', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.control('View Trip').first().click();
  await phone.press(/^Details for Day 2/);
  const choose = async (mode: string) => {
    await phone.press('More actions');
    await phone.press('Commute');
    await phone.press(mode);
  };
  await choose('Train');
  await phone.see('Locked — picked manually');
  await phone.screenshot('day transport');
  await phone.press('Done');
  await phone.page.reload();
  await choose('Auto (detect)');
  await phone.seeNoMore('Locked — picked manually');
});
