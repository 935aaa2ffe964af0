/*
 * Searches flights twice, once by voice on a phone and once by hand on a tablet, and moves the
 * departure by a day in the strip of dates. The first journey also compares prices, follows a
 * booking to the partner's page and looks again after a lost connection.
 */
import { journey } from './harness';
import { say } from './say';

const priceIn = (text: string): number => Math.round(Number(/\$([\d,.]+)/.exec(text)![1]));

journey('flights are asked for in words, moved by a day and looked for again', async (phone) => {
  await phone.open('/');
  await say(phone, 'Flights from Lisbon to Rome from 10 to 14 June for two adults');
  await phone.see(/^Found \d+ flights$/);

  const nextDay = phone.page.getByTestId(/^date-strip-cell-\d+-06-11$/);
  // The cell can be there before its price is, so the dollar sign is awaited before the text is
  // read.
  await nextDay.getByText('$').waitFor();
  const announced = priceIn(await nextDay.innerText());
  await nextDay.click();
  // Both dates move together: 10 to 14 June becomes 11 to 15 June, and the stay keeps its four
  // nights.
  await phone.see(/^Jun 11, \d+ – Jun 15, \d+$/);
  const cheapest = phone.page.getByText('per person').first().locator('..');
  const found = priceIn(await cheapest.innerText());
  // priceIn rounds to whole dollars, so $182.40 in one place and $182 in the other count as the
  // same price.
  if (found !== announced) throw new Error(`$${announced} in the strip, $${found} in the list`);
  await phone.screenshot('flights found');

  // Awaited only after the click but set up before it, since the new window could otherwise open
  // unnoticed.
  const opening = phone.page.waitForEvent('popup');
  await phone.page
    .getByRole('button', { name: /^Book on Expedia/ })
    .first()
    .click();
  const partner = await opening;
  await partner.getByText('adults:2,infantinlap:N').waitFor();
  await partner.getByText(/departure:06\/11\/\d+TANYT/).waitFor();
  await partner.close();

  await phone.press('Back');
  await phone.see(/^Departure date, Jun 11/);
  await phone.see(/^Return date, Jun 15/);
  await phone.see(/^Passengers, 2 adults/);

  await phone.offline();
  await phone.press('Search Flights');
  await phone.see(/^Network connection failed/);
  // The failed search must leave the form as it was, so that the same press works once the phone
  // is online.
  await phone.see(/^Departure date, Jun 11/);
  await phone.screenshot('flights offline');
  await phone.online();
  await phone.press('Search Flights');
  await phone.see(/^Found \d+ flights$/);
});

journey(
  'on a tablet the flights stand beside the form that was filled in by hand',
  async (phone) => {
    await phone.open('/');
    await phone.press(/^Search & book/);
    await phone.press('Flights');
    await phone.see('Search results appear here');
    await phone.press('Search Flights');
    await phone.see(/^Please enter where/);
    await phone.press('OK');

    await phone.type('Leaving from', 'LHR');
    await phone.press(/Heathrow/);
    // The German name has to find the city, which the list then shows in English.
    await phone.type('Going to', 'Florenz');
    await phone.press('Florence, Italy');
    await phone.press('One-way flight');
    await phone.press(/^Departure date/);
    await phone.press(/December 16, 2026/);
    await phone.press('Search Flights');
    await phone.see(/^Found \d+ flights?$/);

    // A one-way flight has no return to move along, so only the departure changes, from 16 to 17
    // December.
    await phone.page.getByTestId('date-strip-cell-2026-12-17').click();
    await phone.see(/^Departure date, Dec 17/);
    await phone.screenshot('flights on a tablet');
  },
  { tablet: true },
);
