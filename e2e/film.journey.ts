import { openPhone } from '../server/testing/phone';
import { flyOverview, noteStops, notedStops } from './filmStops';
import { journey } from './harness';
import { signInAs } from './signInAs';

journey('twelve days in Italy fly by, and each stop is named once', async (phone) => {
  await phone.type('Where would you like to go?', '12 days in Italy');
  await phone.press('Plan Trip');
  await phone.see(/^Day 12: /);
  await noteStops(phone);
  await flyOverview(phone);
  await phone.press('Pause');
  const paused = await notedStops(phone);
  await phone.set.advance(60_000);
  if ((await notedStops(phone)).length > paused.length) throw new Error('A paused film went on');
  await phone.screenshot('film of Italy');
  await phone.press('Play');
  await phone.see('Pause');
  await phone.set.advance(90_000);
  await phone.see('12 / 12');
  await phone.see('Play');
  const counts = (await notedStops(phone))
    .filter((stop) => stop.includes('/ 12'))
    .map((stop) => parseInt(stop));
  const once = [...new Set(counts)].sort((a, b) => a - b);
  if (counts.join() !== once.join() || counts.at(-1) !== 12)
    throw new Error(`Stops were named in this order: ${counts.join()}`);

  await phone.press(/^Switch day/);
  await phone.press(/^Day 2 · /);
  await phone.see('Pause');
  await phone.press('Close');
  await phone.see('Add to My Trips');
});

journey('a cruise sails between its ports, and a day flies by without a network', async (phone) => {
  await signInAs(phone, 'ines');
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).last().click();
  await noteStops(phone);
  await phone.press('Fly along the route');
  await phone.see('Overview');
  await phone.screenshot('film of a cruise');
  await phone.set.advance(60_000);
  await phone.see('4 / 4');
  if (!(await notedStops(phone)).some((stop) => / Between .+ and /.test(stop)))
    throw new Error('The day at sea was not named');
  await phone.press('Close');

  await phone.offline();
  await phone.press('Fly along the route');
  await phone.press(/^Switch day/);
  await phone.press(/^Day 1 · /);
  await phone.see('Pause');
  await phone.set.advance(60_000);
  await phone.see(/^(\d) \/ \1$/);
  await phone.screenshot('film without a network');
});

journey('who follows the link of a film sees it again and again', async (phone) => {
  const answer = await fetch(`${phone.address}/api/featured_trips`);
  const [{ preference }] = (await answer.json()).featured_trips;
  await phone.open(`/public_trips/${preference.share_token}/social_share`);
  await phone.see(/^Day 1 · /);
  await phone.set.advance(4000);
  await phone.see('Now playing');
  await phone.screenshot('film of a shared trip');
  await phone.press('View');
  await phone.see('Add to My Trips');

  // A single day flies by from stop to stop.
  const owner = openPhone(phone.address);
  const { user } = await owner.signInWithGoogle('Cleo');
  const { user_trip_preference: day } = await owner.plan('1 day in Lisbon');
  const path = `/users/${user.id}/user_trip_preferences/${day.id}/make_public`;
  const { body } = await owner.call('PATCH', path);
  await phone.open(`/public_trips/${body.share_token}/social_share`);
  await phone.see(/^Day 1/);
  await phone.set.advance(4000);
  await phone.see('Now playing');
  await phone.screenshot('film of a shared day');
});
