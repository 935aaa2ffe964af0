import { journey } from './harness';
import type { Phone } from './phone';
import { signInAs } from './signInAs';

async function openCosts(phone: Phone): Promise<void> {
  await phone.page
    .getByRole('button', { name: /^More actions: / })
    .first()
    .click();
  await phone.press('Real Cost');
}

interface LoadedPage {
  __fetchAllCode: () => Promise<void>;
}

const UNREACHED = { expectedErrors: [/^Failed to load resource: net::/] };

journey(
  'a sheet whose code was never fetched waits for the network',
  async (phone) => {
    await signInAs(phone, 'maya');
    const late = /\/(rest|TripExpensesSheet)[.-]/;
    await phone.page.route(late, (call) => call.abort());
    await phone.open('/my-trips');
    await phone.see('3 days in Rome');
    await phone.offline();
    await openCosts(phone);
    await phone.see('You’re offline');
    await phone.screenshot('sheet to come');
    await phone.page.unroute(late);
    await phone.online();
    await phone.see(/^No expenses yet/);
  },
  UNREACHED,
);

journey(
  'a screen whose code was never fetched comes with the network',
  async (phone) => {
    const late = /\/(rest|profile)\./;
    await phone.page.route(late, (call) => call.abort());
    await phone.open('/plan');
    await phone.offline();
    await phone.press('Profile');
    await phone.see(/^Network connection failed/);
    await phone.page.unroute(late);
    await phone.online();
    await phone.see('Continue as guest');
  },
  {
    expectedErrors: [...UNREACHED.expectedErrors, /^Loading module .* failed/, /AsyncRequireError/],
  },
);

journey(
  'once the app has come to rest, all of it opens without a network',
  async (phone) => {
    await signInAs(phone, 'maya');
    const { page } = phone;
    const begins = page.waitForResponse(/\/rest\./);
    await phone.open('/my-trips');
    await phone.see('3 days in Rome');
    await begins;
    // Ends with what the app has begun.
    await page.evaluate(() => (globalThis as unknown as LoadedPage).__fetchAllCode());
    await page.context().setOffline(true);
    await openCosts(phone);
    await phone.see(/^You’re offline\. New expenses are kept/);
    await phone.press('Close');
    await phone.press('Voice');
    await phone.see(/^Offline — /);
    await phone.screenshot('cut network');
    await phone.press('Profile');
    await phone.see('Maya Lindqvist');
  },
  UNREACHED,
);
