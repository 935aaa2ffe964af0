import type { Locator } from 'playwright-core';
import { journey } from './harness';
import type { Phone } from './phone';
import { sharedTrip } from './sharedTrip';
import { signInAs } from './signInAs';

/** The form knows where the phone is. Answers the field. */
async function seeStart(phone: Phone): Promise<Locator> {
  const field = phone.page.getByRole('textbox', { name: 'Leaving from' });
  await phone.until('the form suggests a start', async () =>
    (await field.isVisible()) ? (await field.inputValue()) === 'London' : false,
  );
  return field;
}

/** Presses what has the backend begin something. Time that passes before that doesn't count for it. */
const begin = (phone: Phone, button: string, path: RegExp) =>
  Promise.all([
    phone.page.waitForResponse(
      (answer) => answer.request().method() === 'POST' && path.test(answer.url()),
    ),
    phone.press(button),
  ]);

journey(
  'a new trip has its prices set up though the app is killed, and brings them along to other dates',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open();
    await phone.type('Where would you like to go?', '4 days in Rome from 10 June');
    await phone.press('Plan Trip');
    await begin(phone, 'I Agree & Continue', /\/trips(\?|$)/);
    await phone.letPlan();
    await phone.press('Flights and stays');
    await (await seeStart(phone)).scrollIntoViewIfNeeded();
    await phone.screenshot('trip trackings form');
    await phone.press('Track prices');
    await phone.see('Finding flights and stays to track for you…');
    const { pathname } = new URL(phone.page.url());
    await phone.close();
    await phone.open(pathname);
    await phone.see('Finding flights and stays to track for you…');
    await phone.letPlan();
    await phone.see(/London → Rome · Jun 10 – 13/);
    await phone.screenshot('trip trackings panel');

    // Nothing is changed while the plan is being checked.
    await phone.letPlan();
    await phone.open('/my-trips');
    await phone.see(/^Price tracking: London → Rome/);
    await phone.screenshot('trip trackings card');
    await phone.press(/^Change dates, Jun 10/);
    await phone.press(/ 15, /);
    await phone.press('Save dates');
    await phone.see(/^Jun 15/);
    // What was found for the old dates is no price for the new ones.
    await phone.see(/^Price tracking: London → Rome, .*Your trip has changed/);
    await phone.screenshot('trip trackings behind');
    await phone.press(/^Price tracking: London → Rome/);
    await phone.see(/^Track the prices for your trip/);
    await begin(phone, 'Update', /\/trip_tracking_reconcile(\?|$)/);
    await phone.see('Checking…');
    await phone.letPlan();
    await phone.see('Prices now match your trip · 2 updated');
    await phone.see(/London → Rome · Jun 15 – 18/);
    await phone.screenshot('trip trackings matched');
  },
  { plansOnCall: true },
);

journey(
  'a visitor who tracks a shared trip has an account, a trip and its prices',
  async (phone) => {
    await phone.open(await sharedTrip(phone, '12 days in Italy'));
    await phone.press('Track flight and hotel prices');
    await (await seeStart(phone)).fill('Oslo');
    await phone.press('Track prices');
    await phone.see(/^Oslo → /);
    await phone.open('/my-trips');
    await phone.see(/^Price tracking: Oslo → /);
    await phone.open('/search/price-tracking');
    await phone.see(/^\d of 5 tracked/);
  },
);
