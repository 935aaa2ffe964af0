import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** Maya's trip of today is gone: the next one is Rome, in a week. */
async function leaveForRome(phone: Phone): Promise<void> {
  await signInAs(phone, 'maya');
  const { token, user } = await phone.tell('sample', {});
  const list = `${phone.address}/users/${user.id}/user_trip_preferences`;
  const headers = { Authorization: `Bearer ${token}` };
  const { trips } = await (await fetch(list, { headers })).json();
  const { id } = trips.find((trip: { name: string }) => trip.name.includes('Lisbon'));
  await fetch(`${list}/${id}`, { method: 'DELETE', headers });
}

const reminders = async (phone: Phone) => {
  const { waiting } = await phone.set.notices();
  return waiting.filter(({ id }) => id.startsWith('trip-readiness'));
};

journey('a trip that begins soon asks to be saved, and gives its room back', async (phone) => {
  await leaveForRome(phone);
  await phone.open('/plan');
  await phone.until('two reminders are armed', async () => (await reminders(phone)).length === 2);
  const [first] = await reminders(phone);
  await phone.set.ringNotice(first.id);
  await phone.screenshot('reminder');
  await phone.press('Download trip');

  await phone.see(/Rome.* starts in 7 days$/);
  await phone.see(/^Saved/);
  await phone.screenshot('trip check');
  await phone.open('/profile');
  await phone.press('Downloads and storage');
  await phone.press(/^Delete .*Rome/);
  await phone.screenshot('storage question');
  await phone.press('Delete');
  await phone.see('Nothing downloaded yet');
});
