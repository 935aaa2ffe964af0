/*
 * Follows a traveller from the reminder on the evening before a trip, through a download that
 * breaks off and is resumed, to using the trip without a connection and deleting it. leaveForRome
 * must run first: it changes the sample trips on the backend so that the one to Rome is next. From
 * phone.offline() on, all that is shown, spoken or answered has to come from the phone.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/**
 * The journey expects the words "starts tomorrow", so the app's day has to be the one before this
 * date.
 */
const TOMORROW = '2026-12-10';

/** Of Maya's trips the one to Rome is the next, and begins tomorrow. */
async function leaveForRome(phone: Phone): Promise<void> {
  await signInAs(phone, 'maya');
  const { token, user } = await phone.tell('sample', {});
  const list = `${phone.address}/users/${user.id}/user_trip_preferences`;
  const headers = { Authorization: `Bearer ${token}` };
  const { trips } = await (await fetch(list, { headers })).json();
  // Looks for the city within the name, in the list as it was before the changes below. A city
  // without a trip makes this throw.
  const idOf = (city: string) =>
    trips.find((trip: { name: string }) => trip.name.includes(city)).id;
  // Removed so that it can't count as the next trip in place of Rome.
  await fetch(`${list}/${idOf('Lisbon')}`, { method: 'DELETE', headers });
  const dates = { from_date: TOMORROW, to_date: '2026-12-12' };
  const body = JSON.stringify({ user_trip_preference: dates });
  await fetch(`${list}/${idOf('Rome')}`, { method: 'PATCH', headers, body });
}

const reminders = async (phone: Phone) => {
  // Other kinds of notice may wait too; only ids that begin with this prefix belong to the
  // reminder.
  const { waiting } = await phone.set.notices();
  return waiting.filter(({ id }) => id.startsWith('trip-readiness'));
};

journey('the evening before a flight one press saves the trip for the plane', async (phone) => {
  await leaveForRome(phone);
  await phone.open('/plan');
  await phone.until('a reminder is armed', async () => (await reminders(phone)).length === 1);
  const [evening] = await reminders(phone);
  await phone.set.ringNotice(evening.id);
  await phone.screenshot('reminder');

  // The app ends under the download.
  await phone.tell('misbehave', { match: '^/user_day_itineraries', hold: true });
  await phone.press('Download trip');
  await phone.see(/Rome.* starts tomorrow$/);
  await phone.see(/^Downloading · \d+%$/);
  await phone.screenshot('trip check saving');
  await phone.open('/');
  await phone.behave();
  await phone.see(/Rome.* stopped at \d+%$/);
  await phone.screenshot('trip check stopped');
  await phone.press('Resume');
  await phone.press('Recent chats');
  await phone.see(/^Saved for offline ·/);
  await phone.screenshot('trip check saved');

  await phone.offline();
  await phone.open('/my-trips');
  await phone.press('View Trip');
  await phone.see('You’re looking at the copy on your phone.');
  await phone.page.getByRole('region', { name: 'Map' }).waitFor();
  await phone.press(/^Details for Day 1/);
  await phone.press(/^Details for Stop 1/);
  // Looks for a photo that has really loaded, as a failed one has a natural width of 0, and whose
  // upper edge lies within the visible screen. It may not yet be there when the stop opens, so the
  // check is repeated.
  await phone.page.waitForFunction(() =>
    [...document.images].some((photo) => {
      const { top } = photo.getBoundingClientRect();
      return photo.naturalWidth > 0 && top > 0 && top < innerHeight;
    }),
  );
  await phone.screenshot('on the plane');
  await phone
    .control(/^Guide me/)
    .first()
    .click();
  await phone.press('Read the notes aloud');
  await phone.until('the guide speaks', async () => (await phone.set.spoken()).length > 1);
  await phone.open('/');
  await phone.type('Message', 'Where are we going tomorrow?');
  await phone.press('Send');
  await phone.see(/^Tomorrow is day 1/);

  await phone.open('/profile');
  await phone.press(/^Downloads and storage/);
  await phone.press(/^Delete .*Rome/);
  await phone.screenshot('storage question');
  await phone.press('Delete');
  await phone.see('Nothing downloaded yet');
});
