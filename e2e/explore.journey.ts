import { journey } from './harness';
import { type Phone, answerProvider } from './phone';

const TRIP = '5 days in Lisbon';

/** The public address of a trip, as its owner would send it. */
async function tokenOf(phone: Phone, name: string): Promise<string> {
  const answer = await fetch(`${phone.address}/api/featured_trips?locale=en`);
  const { featured_trips } = await answer.json();
  return featured_trips.find(({ trip }: { trip: { name: string } }) => trip.name === name)
    .preference.share_token;
}

journey('a trip found in Explore is read and becomes one of one’s own', async (phone) => {
  await phone.press('Explore');
  await phone.see('Discover amazing trips from our community');
  await phone.control('Next photo').first().click();
  await phone.press(new RegExp(`^${TRIP}, `));
  await phone.press(/Details for Day 2: /);
  await phone.see('Day 2 of 5');
  await phone.page.getByRole('tab', { name: 'Explore', selected: true }).waitFor();
  await phone.press('Back');

  await phone.press('Add to My Trips');
  await phone.see('Sign in to add this trip');
  await phone.seeNoMore('Continue as guest');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Maya/);
  await phone.see('Trip added to your trips!');
  await phone.press('View Trip');
  await phone.page.waitForURL(/\/user-trip\/\d+$/);
  await phone.see(TRIP);
  await phone.see('Duplicate trip');
});

journey('a link from a friend opens their trip', async (phone) => {
  await phone.set.link(`mobile://public_trips/${await tokenOf(phone, '4 days in Paris')}`);
  await phone.see('Add to My Trips');
  await phone.see('4 days in Paris');
  await phone.see('Camille Laurent');

  const next = await tokenOf(phone, '3 days in Istanbul');
  await phone.set.link(`mobile://share/${next}`);
  await phone.see('3 days in Istanbul');

  await phone.set.link('mobile://share/no-longer-shared');
  await phone.see('This trip is gone');
});

journey('Explore keeps what was seen where there is no network', async (phone) => {
  await phone.offline();
  await phone.press('Explore');
  await phone.see(/^You’re offline/);
  await phone.online();
  await phone.see(TRIP);

  await phone.offline();
  await phone.open('/');
  await phone.press('Explore');
  await phone.see(TRIP);
});
