/*
 * Asks for help in several ways and checks each time that the emergency numbers can be read on the
 * screen, not merely that they are in the page. `callOut` sends the words as a message, and
 * `isReadable` then looks at the newest answer that has numbers. One journey does so on a trip,
 * first with a network and then without; the other does so from a position in Japan.
 */
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

const NUMBERS = /: police \d+, ambulance \d+, fire brigade \d+/;

async function callOut(phone: Phone, words: string): Promise<void> {
  await phone.type('Message', words);
  await phone.press('Send');
}

/** Whether the newest answer with the numbers can be read whole, with nothing over it. */
const isReadable = (phone: Phone) =>
  phone.page
    .getByText(NUMBERS)
    .last()
    .evaluate((answer) => {
      const { left, top, right, bottom } = answer.getBoundingClientRect();
      // Three points down the middle, 2 pixels inside the edges: an answer from 100 to 160 is
      // probed at 102, 130 and 158.
      const points = [top + 2, (top + bottom) / 2, bottom - 2];
      // `elementFromPoint` gives what lies on top, and null outside the viewport. So an answer
      // that is covered and one that is partly scrolled away both fail.
      return points.every((y) => answer.contains(document.elementFromPoint((left + right) / 2, y)));
    });

journey('whoever calls for help on a trip keeps the numbers in sight', async (phone) => {
  // On a screen this small, whatever opens has little room beside the numbers.
  await phone.page.setViewportSize({ width: 360, height: 640 });
  await signInAs(phone, 'maya');
  await phone.open('/');
  await phone.press(/^Voice replies muted/);
  // Kept from before the call for help: the same address later shows that the app hasn't moved to
  // another screen.
  const start = phone.page.url();

  await callOut(phone, 'My husband just collapsed, please help');
  await phone.see('SOS to loved ones');
  await phone.until('the numbers are in sight', () => isReadable(phone));
  await phone.until('they are said aloud', async () =>
    (await phone.set.spoken()).some(({ text }) => /police \d+, ambulance \d+/.test(text)),
  );
  await phone.screenshot('help on a trip');
  // Whatever would open by itself has had its time.
  await phone.set.advance(5000);
  await phone.until('no screen lies over them', async () => phone.page.url() === start);
  await phone.until('the numbers are still in sight', () => isReadable(phone));

  await phone.see('Call 112');
  await phone.press('SOS to loved ones');
  await phone.see('Hold for SOS');
  await phone.press('Close');

  await phone.offline();
  await callOut(phone, 'Take me to the British embassy');
  await phone.see('Navigate');
  await phone.until('the numbers are in sight beside the way', () => isReadable(phone));
  await phone.screenshot('help at an embassy');

  await callOut(phone, 'Tell my family I’m safe');
  await phone.see(/^You’re offline: an SOS has to wait/);
  await phone.screenshot('safe, offline');
  await phone.press('Close');
  await callOut(phone, 'Where is the nearest pharmacy?');
  await phone.see(/^Your map app finds it offline too/);
  await phone.until('the numbers stand below the way', () => isReadable(phone));
});

journey('who may need help far from their trip can call where they are', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/');
  await phone.set.position({ latitude: 35.7188, longitude: 139.7765 });
  const trouble = {
    online: 'I feel uneasy in this street',
    offline: 'Emil isn’t at the meeting point',
  };
  // The entries come in the order they are written in. Online has to be first, because nothing
  // here brings the network back.
  for (const [network, words] of Object.entries(trouble)) {
    if (network === 'offline') await phone.offline();
    await callOut(phone, words);
    await phone.see(words);
    await phone.until(`the numbers are the answer ${network}`, () => isReadable(phone));
    await phone.see('Japan');
    await phone.see('Police 110');
    await phone.screenshot(`maybe trouble ${network}`);
  }
});
