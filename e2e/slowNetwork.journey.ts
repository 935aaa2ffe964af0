import type { Route } from 'playwright-core';
import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

/** What has come leads to more questions, two or three times. */
const MOST_SECONDS = 60;
const ALARM = /.*(Weak connection|You’re offline|Offline Mode|timed out|[Tt]ry again).*/;

/** From now on each answer takes seven seconds, which pass only while one waits for a page. */
async function slowDown(phone: Phone) {
  let now = 0;
  let calls: { name: string; route: Route; due: number }[] = [];
  const allButOwnFiles = new RegExp(`^${phone.address}/(?!_expo/|assets/|vendor/)`);
  await phone.page.route(allButOwnFiles, (route, request) => {
    if (request.isNavigationRequest()) return route.continue();
    const name = `${request.method()} ${new URL(request.url()).pathname}`;
    calls.push({ name, route, due: now + 7 });
  });

  async function answer(route: Route): Promise<void> {
    const response = await route.fetch();
    // Nobody may wait for it any more.
    await route.fulfill({ response }).catch(() => undefined);
  }

  async function passSecond(): Promise<string> {
    now++;
    await phone.set.advance(1000);
    const due = calls.filter((call) => call.due <= now);
    calls = calls.filter((call) => call.due > now);
    await Promise.all(due.map(({ route }) => answer(route)));
    await phone.drawn();
    return phone.page.evaluate(() => document.body.innerText);
  }

  /** Waits until a page shows this and has nothing more to ask for. */
  return async (text: RegExp, { mayDoubt = false } = {}) => {
    const end = now + MOST_SECONDS;
    while (now < end) {
      const shown = await passSecond();
      const [alarm] = ALARM.exec(shown) ?? [];
      if (alarm && !mayDoubt) throw new Error(`Before ${text} it says: ${alarm}`);
      if (text.test(shown) && !calls.length) return;
    }
    const asked = calls.map(({ name }) => name).join(', ');
    throw new Error(`${text} didn't come to rest. It still asks for: ${asked}`);
  };
}

journey(
  'on a very slow network every page comes, and asks for nothing without an end',
  async (phone) => {
    await signInAs(phone, 'maya');
    const comes = await slowDown(phone);
    await phone.open('/');
    // The first answer is so late that nobody seems to be there.
    await comes(/Where to\?/, { mayDoubt: true });

    await phone.press(/^Notifications/);
    await comes(/Mark all as read/);
    await phone.press('Back');
    await phone.press('Profile');
    await comes(/Maya Lindqvist/);

    await phone.press('My Trips');
    await comes(/3 days in Rome/);
    await phone.pressFirst('View Trip');
    await comes(/Day 4/);
    await phone.press(/^Details for Day 2/);
    await comes(/Day 2 of 4/);
    await phone.press(/^Details for Stop 1/);
    await comes(/Guide me/);

    await phone.press('Voice');
    await phone.type('Message', 'Flights from Lisbon to Rome from 10 to 14 June for two adults');
    await phone.press('Send');
    await comes(/Found \d+ flights/);
  },
);
