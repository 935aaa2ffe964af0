import { journey } from './harness';
import { signInAs } from './signInAs';

journey('an alarm of a saved trip rings on the way and leads to the stop', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/my-trips');
  await phone.see('On trip now · day 2 of 4');
  await phone.control('View Trip').first().click();
  await phone.press('More actions');
  await phone.press('Save for offline use');
  await phone.press('Download the trip');
  await phone.see('Saved on this phone');
  await phone.press('OK');

  const armed = async () => (await phone.set.notices()).waiting;
  await phone.until('the alarms of today are armed', async () => (await armed()).length > 0);
  const [next] = await armed();
  // The network is gone by then.
  await phone.offline();
  const now = await phone.page.evaluate(() => Date.now());
  await phone.set.advance(next.at! - now);
  await phone.see(next.title);
  await phone.screenshot('alarm rings');
  await phone.press(`${next.title}: ${next.body}`);
  await phone.see(/^Day \d+ of \d+$/);
  await phone.screenshot('alarm pressed');
});
