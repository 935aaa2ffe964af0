import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import { say } from './say';
import { signInAs } from './signInAs';

const TOMORROW = 'Where are we going tomorrow?';

async function write(phone: AnyPhone, words: string): Promise<void> {
  await phone.type('Message', words);
  await phone.press('Send');
}

const hear = (phone: AnyPhone, words: RegExp) =>
  phone.until(`${words} is said aloud`, async () =>
    (await phone.set.spoken()).some(({ text }) => words.test(text)),
  );

journey(
  'a trip is planned by voice and tells of itself, also without a network',
  async (phone) => {
    await phone.open('/');
    await phone.press(/^Voice replies muted/);
    // A look at another app turns the microphone off, and what was said stays.
    await phone.press('Tap to ask');
    await phone.set.hear('Plan four days');
    await phone.see('Plan four days');
    await phone.set.active(false);
    await phone.press('Clear');
    await phone.set.active(true);
    await say(phone, 'Plan four days in Lisbon from 9 December');
    await phone.see('4 days in Lisbon');
    await phone.see(/^Day 1/);

    await phone.open('/');
    await say(phone, TOMORROW);
    await phone.press('Continue as guest');
    await phone.press('Run again');
    await hear(phone, /^Tomorrow you’re in Lisbon/);
    await phone.screenshot('voice tomorrow');

    await write(phone, 'Save my Lisbon trip offline');
    await phone.see(/is saved for offline\.$/);
    await phone.offline();
    await phone.see(/^Offline —/);
    await write(phone, TOMORROW);
    await hear(phone, /^Tomorrow is day 2/);
    await write(phone, 'Plan a trip to Rome');
    await phone.see(/^This needs an internet connection/);
    await phone.screenshot('voice offline');
    await phone.set.network('wifi');
    await phone.seeNoMore(/^Offline —/);
  },
  { android: true },
);

journey(
  'who needs help learns at once whom to call, on a new phone offline',
  async (phone) => {
    await phone.open('/');
    await phone.offline();
    await write(phone, 'My daughter can’t breathe');
    await phone.see(/: police \d+, ambulance \d+, fire brigade \d+/);
    await phone.screenshot('whom to call');
  },
  { android: true },
);

/** What is written, and the answer to it or the address that it opens, with what is filled in there. */
const requests: [request: string, outcome: RegExp][] = [
  ['Directions', /Which place\?/],
  ['To the Colosseum', /\/navigation\?.*Colosseum/],
  ['What currency do they use in Japan?', /The currency in Japan is the Japanese Yen/],
  ['Tell me about the Colosseum', /largest amphitheatre/],
  [TOMORROW, /Tomorrow you’re in Lisbon/],
  ['Find hotels in Rome', /\/hotel-results\?check_in_date=\d.*adults.*city=Rome/],
  ['Two rooms in Amsterdam, 4 to 7 July', /-results\?.*-07-04&.*city=Amsterdam[^]* 2 rooms /],
  ['Car hire in Nice, 5 to 9 July', /rental cars under “Search & book”/],
  ['Things to do in Rome', /\/activity-results\?location=Rome/],
  ['Flights from Berlin to Rome', /\/search\?tab=flights&.*destination=Rome/],
  ['Pizza in Rome', /\/restaurant-results\?location=Rome&cuisine=Pizza/],
  ['Help me speak to the driver', /\/live-translate$/m],
  ['How do you say thank you in Japanese?', /\/live-translate\?user=en&other=ja&say=thank/],
  ['Translate a photo', /\/picture-translate$/m],
  ['Open the settings', /\/profile$/m],
  ['Show my tracked prices', /\/search\/price-tracking$/m],
  ['How are my downloads going?', /Nothing is downloading/],
  ['Download Nuvi', /Nuvi is ready/],
  ['Save my Lisbon trip offline', /is saved for offline/],
  ['Open my Rome trip', /\/user-trip\/\d+$/m],
  ['Show me day 2', /\/day\/\d+/],
  ['Change my Rome trip', /\/user-trip\/\d+\/preview$/m],
  ['Show me the Colosseum', /\/destination\//],
  ['Take me to my hotel', /\/navigation\?.*Hotel%20Mundial/],
  ['Take me to the next stop', /\/navigation\?.*destName=/],
  ['What’s the next stop?', / at \d\d:\d\d/],
  ['Take me there', /\/navigation\?.*destName=/],
  ['Where is our hotel?', /Nothing is booked yet\. We suggest Hotel Mundial/],
  ['Is the castle open tomorrow?', /: São Jorge Castle is (open|closed)/],
  ['When is our flight?', /Your flight is VA 1190/],
  ['Postpone my Rome trip to 5 January', /\/user-trip\/\d+\/preview.*\nPostpone/],
  ['I don’t want to go to Rome', /everything stays as it is/],
  ['Leave São Jorge Castle out', /\/user-trip\/\d+\/preview.*\nLeave/],
  ['Turn off tomorrow’s alarm', /alarms are on your trip’s page/],
  ['How long does it take from here to the Colosseum?', /\/navigation\?.*Colosseum/],
  ['Is there a supermarket nearby?', /Your map knows what’s near you\.[^]*Navigate/],
  ['What’s our booking number?', /\/bookings$/m],
];

journey('whatever can be asked for can be typed', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open('/');
  const start = new URL(phone.page.url()).pathname;
  for (const [request, outcome] of requests) {
    await write(phone, request);
    await phone.until(`“${request}” comes to ${outcome}`, async () => {
      const shown = await phone.page.locator('body').innerText();
      const fields = phone.page.locator('textarea');
      const filledIn = await fields.evaluateAll((all) =>
        all.map((field) => (field as HTMLTextAreaElement).value).join(''),
      );
      return outcome.test(`${phone.page.url()}\n${filledIn}\n${shown.split(request).at(-1)}`);
    });
    if (new URL(phone.page.url()).pathname !== start) await phone.open('/');
  }

  // A trip goes only by the traveller's own press.
  await write(phone, 'Delete my Rome trip');
  await phone.see(/^3 days in Rome[^]*Are you sure you want to delete this trip/);
  await phone.press('Cancel');
  await phone.open('/');

  await write(phone, 'Add 20 euros for ice cream');
  await phone.see(/Only you can see these expenses/);
  await phone.open('/');

  const wish = 'Skip the museum tomorrow';
  await write(phone, wish);
  const field = phone.page.getByTestId('modify-trip').locator('textarea').first();
  // In place of the one that was left there.
  await phone.until('it stands in the editor', async () => (await field.inputValue()) === wish);
});
