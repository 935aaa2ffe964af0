/*
 * Follows the copy of a trip on the phone through its life: saved, interrupted, short of room, out
 * of date, updated, removed and read without a network. The journeys use openMenu both to act and
 * to check, as the menu entry names the state of the copy. otherPhone reaches the backend past the
 * app, to find the trip and to change it behind the page's back. Faults set with misbehave shape
 * the steps that follow, so their place in the order matters.
 */
import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { signInAs } from './signInAs';

/**
 * The sentence that asks for the trip, the day headings and the search among maya's trips all rely
 * on this length.
 */
const DAYS = 4;

async function openMenu(phone: AnyPhone, entry: string): Promise<void> {
  await phone.press('More actions');
  await phone.press(entry);
}

async function openFromList(phone: AnyPhone): Promise<void> {
  await phone.open('/my-trips');
  await phone.pressFirst('View Trip');
}

/** Without a network: the whole trip with its map, its way and its pictures. */
async function readOffline(phone: AnyPhone): Promise<void> {
  // Starts on the trip's page and ends there, since each day is left with Back.
  await phone.see('You’re looking at the copy on your phone.');
  await phone.see(/^Map$/);
  for (let day = 1; day <= DAYS; day++) {
    // The word boundary keeps Day 1 from matching Day 10.
    await phone.press(new RegExp(`^Details for Day ${day}\\b`));
    await phone.see(`Day ${day} of ${DAYS}`);
    await phone.until('the day has its pictures', phone.seesKeptPicture);
    await phone.press('Back');
  }
}

journey(
  'a planned trip is saved and opens whole without a network',
  async (phone) => {
    await phone.type(/Where would you like to go/, `${DAYS} days in Lisbon with food and art`);
    await phone.press('Plan Trip');
    await phone.see(`${DAYS} days in Lisbon`);

    // The app ends under the first download.
    await phone.tell('misbehave', { match: '^/user_day_itineraries', hold: true });
    await openMenu(phone, 'Save for offline use');
    await phone.press('Download the trip');
    // The days are held back, so the download stands still here until opening the list cuts it
    // off.
    await phone.see('Saving 5%');
    // Whoever planned it before there was an account finds it in the list.
    await openFromList(phone);
    await phone.behave();
    await openMenu(phone, 'Saving didn’t finish');
    await phone.see(/^Saving was interrupted/);
    await phone.tell('misbehave', { match: '^/user_day_itineraries', loseAnswer: true, times: 2 });
    // The first two answers are lost and later ones arrive, so the save has to get past both
    // losses to finish.
    await saveTrip(phone);
    await phone.offline();
    await openFromList(phone);
    await readOffline(phone);
    await phone.screenshot('offline trip');
  },
  { android: true },
);

/** Maya's trips as another phone of hers has them. */
async function otherPhone(phone: Phone) {
  const { token, user } = await phone.tell('sample', {});
  const list = `${phone.address}/users/${user.id}/user_trip_preferences`;
  const headers = { Authorization: `Bearer ${token}` };
  const { trips } = await (await fetch(list, { headers })).json();
  // The first trip with 4 days is taken; without one, find gives undefined and this line throws.
  const { id } = trips.find((trip: { no_of_days: number }) => trip.no_of_days === DAYS);
  return {
    path: `/user-trip/${id}`,
    async changeTrip(no_of_adults: number): Promise<void> {
      const body = JSON.stringify({ user_trip_preference: { no_of_adults } });
      const answer = await fetch(`${list}/${id}`, { method: 'PATCH', headers, body });
      if (!answer.ok) throw new Error(`The trip could not be changed: ${answer.status}`);
    },
  };
}

journey(
  'no update that is cancelled, refused or short of room takes the saved trip away',
  async (phone) => {
    await signInAs(phone, 'maya');
    const { path, changeTrip } = await otherPhone(phone);
    await phone.open(path);
    await phone.see('More actions');
    // Comes after open, since the limit lives in the loaded page and is lost with it.
    await letStore(phone, 60);
    await openMenu(phone, 'Save for offline use');
    await phone.press('Download the trip');
    await phone.see(/Phone storage is full: this needs about .* and 60 MB is free/);
    await phone.screenshot('offline storage full');
    // The room is there again with the next start, and the trip still says what became of it.
    await phone.open(path);
    await openMenu(phone, 'Saving didn’t finish');
    await saveTrip(phone);

    // On Wi-Fi the copy would follow by itself.
    await phone.set.network('mobile');
    await changeTrip(3);
    await phone.open(path);
    await phone.press('Saved, update available');
    await phone.see('The trip has changed since it was saved.');
    await phone.screenshot('offline update');
    await phone.tell('misbehave', { match: '^/user_day_itineraries', hold: true });
    await phone.press('Update the copy');
    await phone.see(/^Downloading · \d+%$/);
    await phone.screenshot('offline updating');
    await phone.press('Pause');
    // After the pause the old copy still stands, and the update is offered as before.
    await phone.see('The trip has changed since it was saved.');
    await phone.behave();

    await phone.tell('misbehave', { match: '^/users/\\d+/user_trip', status: 503 });
    await phone.press('Update the copy');
    await phone.see('The copy wasn’t updated');
    await phone.see(/The copy you had still works/);
    await phone.behave();
    await phone.press('Close');
    await phone.offline();
    await phone.open(path);
    // After a paused and a failed update, the old copy must still be whole, with pictures on each
    // of its days.
    await readOffline(phone);

    await phone.set.network('mobile');
    await phone.press('Saved, update available');
    await phone.press('Remove from this phone');
    await phone.press('Delete');
    // The entry for a first save is back, which shows that the copy is gone.
    await openMenu(phone, 'Save for offline use');
  },
  { expectedErrors: [/status of 503/] },
);

journey(
  'a save that lacks photos says so, and gets them by itself',
  async (phone) => {
    await signInAs(phone, 'maya');
    const { path } = await otherPhone(phone);
    await phone.open(path);
    await openMenu(phone, 'Save for offline use');
    // Pictures alone are refused, so the rest is saved and the gap must be named.
    await phone.tell('misbehave', { match: '/pictures/', refuse: true });
    await phone.press('Download the trip');
    await phone.see('Still missing: some photos');
    await phone.screenshot('offline photos missing');
    await phone.behave();
    // It may have tried again in vain meanwhile, and then waits for minutes: not after a new start.
    await phone.open(path);
    await openMenu(phone, 'Saved for offline use');
    await phone.see(/^Saved for offline ·/);
  },
  { expectedErrors: [/ERR_|status of 5/] },
);

/** How much room the phone has for all of its data. */
const letStore = (phone: Phone, megabytes: number) =>
  phone.page.evaluate((quota) => {
    // Nothing counts as used, so the quota is the free room: 60 megabytes are 60 × 1,048,576 =
    // 62,914,560 bytes, which the page tells as 60 MB.
    navigator.storage.estimate = async () => ({ quota, usage: 0 });
  }, megabytes * 1_048_576);

journey('new dates show at once, and later without a network too', async (phone) => {
  await signInAs(phone, 'maya');
  const { path } = await otherPhone(phone);
  await phone.open(path);
  await openMenu(phone, 'Save for offline use');
  // Whoever has left the trip is told of a failure, and finds it on its card too.
  await phone.tell('misbehave', { match: '^/users/\\d+/user_trip_preferences/', hold: true });
  await phone.press('Download the trip');
  await phone.press('Close');
  await phone.press('Back');
  await phone.press('My Trips');
  // The download is held, so the room can shrink before it goes on. The app is not opened anew in
  // between, which would undo the limit.
  await letStore(phone, 1);
  await phone.behave();
  await phone.see(/^Couldn’t save/);
  await phone.press('OK');
  await letStore(phone, 5000);
  await phone.press('Saving didn’t finish');
  await saveTrip(phone);
  await phone.see('Downloaded');

  await phone.press(/^Change dates, Dec 8/);
  for (let month = 0; month < 6; month++) await phone.press('Next');
  await phone.press(/ 15, /);
  await phone.press('Save dates');
  await phone.press('Replan for June');
  // The \s also matches a no-break space between month and day.
  await phone.see(/Jun\s15/);
  // Without this hint, the page shows the new plan and not the older copy.
  await phone.seeNoMore('You’re looking at the copy on your phone.');
  await phone.screenshot('offline replanned');

  // The copy follows once the new plan stands.
  await phone.press('Back');
  // Waited for before the network goes, or the copy might still hold the December dates.
  await phone.see('Downloaded');
  await phone.offline();
  await phone.open(path);
  await phone.see('You’re looking at the copy on your phone.');
  await phone.see(/Jun\s15/);
});
