import { journey } from './harness';
import { type Phone, answerProvider } from './phone';
import { signInAs } from './signInAs';

const ROSSIO = { latitude: 38.7139, longitude: -9.1394 };
const SHARING = /^Share check-ins with your guide/;

async function openTrip(phone: Phone): Promise<void> {
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await phone.see('Your trip with');
}

/** Keeps a finger on the button, until it can't be taken back any more. */
async function callForHelp(phone: Phone): Promise<void> {
  await phone.control('Hold for SOS').hover();
  await phone.page.mouse.down();
  await phone.until('it was held long enough', async () => {
    await phone.set.advance(1500);
    return phone.page.getByText(/^Sending SOS/).isVisible();
  });
  await phone.page.mouse.up();
  await phone.set.advance(5000);
  await phone.see(/^SOS sent/);
}

journey('a guest joins a group by its QR code, and its guide looks after it', async (phone) => {
  await phone.set.position(ROSSIO);
  await phone.open('/my-trips');
  await phone.press('Continue as guest');
  await phone.press(/^Join an agency’s trip/);
  await phone.press('Scan QR code');
  await phone.set.scan('https://somebody.example/LISBON');
  await phone.see(/^That doesn’t look like a trip code/);
  await phone.screenshot('departure code');
  await phone.press('Scan QR code');
  await phone.set.scan(`${phone.address}/departures/LISBON`);
  await phone.see('Saudade Slow Travel');
  await phone.press('More Children traveling with you');
  await phone.screenshot('departure join');
  await phone.press('Join this trip');
  await phone.see(/^Saved as a guest on this phone/);
  await phone.screenshot('departure joined');
  await phone.press('Later — open the trip');
  await phone.see('Marta Reis');
  await phone.see(/1\sadult,\s1\skid/);
  await phone.press(SHARING);
  await phone.until('it is shared', () =>
    phone.page.getByRole('switch', { name: SHARING, checked: true }).isVisible(),
  );
  await phone.screenshot('departure card');

  await phone.open('/profile');
  await phone.press('Sign in');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.see('Noah Berger');
  await openTrip(phone);
  await phone.see('Marta Reis');
  await phone.until('it is still shared', () =>
    phone.page.getByRole('switch', { name: SHARING, checked: true }).isVisible(),
  );
  const guide = await phone.another();
  await signInAs(guide, 'marta');
  await phone.press('Check In');
  await phone.press('Check in now');
  await phone.see('Checked in — your location was shared.');

  await guide.open('/profile');
  await guide.press(/^My groups/);
  await guide.see(/^2 travelers · 1 sharing/);
  await guide.press('Check-ins (1)');
  await guide.see(/^Checked in .* Hotel Mundial/);
  await callForHelp(phone);
  await guide.open('/departure/guide');
  await guide.press('Check-ins (1)');
  await guide.see('Noah Berger · SOS');
  await guide.press('Message group: Lisbon with time to spare');
  await guide.type('Message group', 'Stay where you are, Noah. I’m on my way.');
  await guide.screenshot('departure guide');
  await guide.press('Send');
  await guide.see('Sent to 1 traveler');

  await openTrip(phone);
  await phone.see('Stay where you are, Noah. I’m on my way.');
});

journey(
  'the link of a departure that was followed before the app was here opens it',
  async (phone) => {
    // Each phone asks at its first start, and this one is not meant.
    await phone.offline();
    await phone.tell('claim', { short_token: 'VIENNA' });
    const newcomer = await phone.another();
    await newcomer.see('Nordlicht Reisen');
    await newcomer.type(/^This trip needs/, 'ab-7q4x');
    await newcomer.press('Join this trip');
    await newcomer.see(/^That code isn’t valid or has been used/);
    await newcomer.screenshot('departure code refused');
    await newcomer.type(/^This trip needs/, 'ab-7q4m');
    await newcomer.press('Join this trip');
    await newcomer.see(/^You’re in/);
  },
);
