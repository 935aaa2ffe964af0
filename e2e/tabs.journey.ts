import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** Questions and their answers: a new one each time, so that none is taken for an earlier one. */
const answers: [question: string, answer: RegExp][] = [
  ['What currency do they use in Japan?', /The currency in Japan is the Japanese Yen/],
  ['Tell me about the Colosseum', /largest amphitheatre/],
  ['How are my downloads going?', /Nothing is downloading/],
  ['Where are we going tomorrow?', /Tomorrow you’re in Lisbon/],
];

async function ask(phone: Phone): Promise<void> {
  const [question, answer] = answers.shift()!;
  await phone.press('Voice');
  await phone.type('Message', question);
  await phone.press('Send');
  await phone.see(answer);
}

async function openTrip(phone: Phone): Promise<void> {
  await phone.press('My Trips');
  await phone.control('View Trip').first().click();
  await phone.page.waitForURL(/\/user-trip\/\d+$/);
}

journey('with a trip open, every tab is a press away and answers', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/');
  await openTrip(phone);
  await ask(phone);

  await phone.type('Message', 'Show me the Colosseum');
  await phone.press('Send');
  await phone.page.waitForURL(/\/destination\//);
  await ask(phone);

  await openTrip(phone);
  await phone.press('Plan');
  await phone.see('Plan Trip');
  await ask(phone);
  await openTrip(phone);
  await phone.press('Explore');
  await phone.page.waitForURL(/\/$/);
  await ask(phone);
  await phone.page.goBack();
  await phone.page.goForward();
  await openTrip(phone);
  await phone.press('Back');
  await phone.see(/^Upcoming/);

  const fields = phone.page.locator('[placeholder="Message"]');
  await phone.until('the Voice tab is there once', async () => (await fields.count()) === 1);
});
