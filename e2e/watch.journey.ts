import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import { signInAs } from './signInAs';

const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };
const BELEM = { latitude: 38.692, longitude: -9.2155 };
const HOUR = 3_600_000;
const LINK = /\/watch\/[\w-]+$/;

async function openSheet(phone: AnyPhone): Promise<void> {
  await phone.open('/my-trips');
  await phone.pressFirst('View Trip');
  await phone.press(/^(Check (In|in again)|Your SOS is still open)$/);
  await phone.see('Hold for SOS');
}

/** Keeps a finger on the button, until it can't be taken back any more. */
async function callForHelp(phone: AnyPhone): Promise<void> {
  await phone.hold('Hold for SOS', /^(Sending SOS|SOS saved)/);
  await phone.screenshot('watch undo');
  await phone.set.advance(5000);
}

journey(
  'from the press to its arrival, what stands under a call for help is true',
  async (phone) => {
    await phone.set.position(ROSSIO);
    await signInAs(phone, 'maya');
    await openSheet(phone);
    await phone.press('Share Protection Link');
    const { pathname } = new URL(await phone.read(LINK));
    await phone.press('Check in now');
    await phone.see(/nobody gets updates on this trip yet/);
    await phone.screenshot('watch unheard sign');
    await callForHelp(phone);
    await phone.see('Nobody has been alerted');
    await phone.seeNoMore(/pending/);
    await phone.screenshot('watch unheard');

    // She has no account.
    const mother = await phone.another();
    await mother.open(pathname);
    await mother.see('Maya Lindqvist · Called for help');
    await mother.press('Receive updates');
    await mother.see('You’re watching');
    await phone.set.advance(10_000);
    await phone.see('SOS sent — your watchers have been alerted.');
    await phone.seeNoMore('Nobody has been alerted');
    await phone.screenshot('watch heard');
  },
  { android: true },
);

journey(
  'a call for help outlives the network, the app and the session',
  async (phone) => {
    await phone.set.position(ROSSIO);
    await signInAs(phone, 'maya');
    await openSheet(phone);
    await phone.press('Share Protection Link');
    const { pathname } = new URL(await phone.read(LINK));
    await phone.screenshot('watch sheet');

    const mother = await phone.another();
    await signInAs(mother, 'emil');
    await mother.open(pathname);
    await mother.see(/^The trip has started/);
    await mother.press('Receive updates');
    await mother.see('You’re watching');

    await phone.press('Check in now');
    await phone.see('Checked in — your location was shared.');
    await phone.press('Close');
    await phone.press('Check in again');
    await phone.see('Hold for SOS');
    await mother.set.advance(30_000);
    await mother.see('Maya Lindqvist · Checked in');
    await mother.see(/near Carmo Convent$/);
    await mother.press(/^Checked in · .* · near Carmo Convent$/);
    await mother.screenshot('watch sign');

    await phone.offline();
    await phone.set.position(BELEM);
    await callForHelp(phone);
    await phone.see('SOS saved — NOT yet sent');
    await phone.see('Text a contact');
    await phone.screenshot('watch offline');

    await phone.open('/profile');
    await phone.press('Sign out');
    await phone.confirm('Sign out');
    await phone.see(/^Sign in again to send it/);
    await phone.screenshot('watch signed out');
    await phone.press('Close');

    await phone.online();
    await signInAs(phone, 'maya');
    await phone.open('/plan');
    await phone.see('SOS sent — your watchers have been alerted.');
    await mother.set.advance(30_000);
    await mother.see(/near Belém Tower$/);
    await mother.see('Maya Lindqvist · Called for help');
    await mother.see(/^Called for help · .* · near Belém Tower$/);
    await mother.screenshot('watch page');
    await mother.open('/notifications');
    await mother.see(/^SOS: Maya Lindqvist needs help/);

    // A call for help stands until she says that it is over.
    await openSheet(phone);
    await phone.see('Once you’re safe, check in to end it.');
    await phone.press('Check in now');
    await phone.see('Are you safe now?');
    await phone.screenshot('watch safe again');
    await phone.press('Cancel');
    await phone.seeNoMore('Are you safe now?');
    await mother.open(pathname);
    await mother.see('Maya Lindqvist · Called for help');
    await phone.press('Check in now');
    await phone.press('Yes, I’m safe');
    await phone.see('Checked in — your location was shared.');
    await phone.seeNoMore('Your SOS is still open');
    await mother.set.advance(30_000);
    await mother.see('Maya Lindqvist · Checked in');
  },
  { android: true },
);

journey('help is there through the night after the last day', async (phone) => {
  await phone.set.position(ROSSIO);
  await signInAs(phone, 'maya');
  await openSheet(phone);
  await phone.press('Check in now');
  await phone.see(/nobody gets updates on this trip yet/);
  await phone.press('Close');
  await phone.see('Check in again');
  const [, trip] = /user-trip\/(\d+)/.exec(phone.page.url()) ?? [];
  const asked = { screen: 'user_trip', user_trip_preference_id: trip, open_checkin: true };
  await phone.set.push(asked, { tapped: true });
  await phone.see('Hold for SOS');
  await phone.close();
  // From the morning of the second day of four to twenty past midnight.
  await phone.letPass((2 * 24 + 13 + 5 / 6) * HOUR);
  await phone.open('/my-trips');
  await phone.set.position(BELEM);
  await phone.pressFirst('View Trip');
  await phone.see('Check In');
  await phone.screenshot('watch last night');
  await openSheet(phone);
  await phone.press('Share Protection Link');
  const { pathname } = new URL(await phone.read(LINK));
  await phone.press('Check in now');
  await phone.see(/nobody gets updates on this trip yet/);
  await phone.press('Close');
  await phone.see('Check in again');

  // Who follows them sees the way from day to day, and no more of a day than that.
  await phone.open(pathname);
  await phone.press('Fly along the route');
  await phone.see('Pause');
  await phone.set.advance(30_000);
  await phone.see('Belém Tower');
  await phone.see('2 / 2');
  await phone.seeNoMore(/^Switch day/);
  await phone.screenshot('film of a watched trip');
});
