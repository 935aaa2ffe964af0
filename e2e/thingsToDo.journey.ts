import { journey } from './harness';
import { signInAs } from './signInAs';

journey('from a day of a trip to a restaurant and a hotel that join it', async (phone) => {
  /** Adds the first that was found, and answers its name. */
  async function join(): Promise<string> {
    const add = phone.control(/^Add to day 2: /).first();
    await add.waitFor();
    const name = (await add.getAttribute('aria-label'))!.replace('Add to day 2: ', '');
    await add.click();
    // Others may be on that day already.
    await phone.control(`Add to day 2: ${name}`).waitFor({ state: 'detached' });
    await phone.see('On day 2');
    return name;
  }
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  // The first trip in the list is under way.
  await phone.control('View Trip').nth(1).click();
  await phone.press(/^Details for Day 2/);
  await phone.see('Day 2 of 3');

  await phone.press('More actions');
  await phone.press('Search Flights, Hotels');
  await phone.see('Add to Trip');
  await phone.screenshot('what to add to a trip');
  await phone.press('Restaurants');
  // The day knows its town.
  await phone.screenshot('restaurants for a day');
  await phone.press('Search Restaurants');
  await phone.see(/^Found \d+ restaurants$/);
  const name = await join();
  await phone.screenshot('restaurant on a day');

  await phone.press('Map');
  await phone.control(name).waitFor();
  await phone.screenshot('restaurants found on the map');
  await phone.press('Back');
  await phone.see('Day 2 of 3');
  await phone.see(name);

  await phone.press('More actions');
  await phone.press('Search Flights, Hotels');
  await phone.press('Hotels');
  await phone.press('Search Hotels');
  await phone.see(/^\d+ properties found$/);
  const hotel = await join();
  await phone.screenshot('hotel on a day');
  await phone.press('Back');
  await phone.see('Day 2 of 3');
  await phone.see(hotel);
});
