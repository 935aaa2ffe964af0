/*
 * Four journeys pay for flights and hotel rooms and check that the app, the backend and the trip
 * agree on what was bought. The first two make the payment look failed although it went through:
 * once the backend's answer is lost, once the sheet reports a cancellation. The other two start
 * from a trip and follow the booking back into it. Amounts and references read from the screen
 * early on are kept and compared with what later screens show.
 */
import type { FlightOffer } from '../src/records/flightOffer';
import { openPhone } from '../server/testing/phone';
import { journey } from './harness';
import type { Phone } from './phone';
import { say } from './say';
import { signInAs } from './signInAs';
import { trackTrip } from './trackTrip';

/** From the hotels that were found to the checkout of the first one's room. */
async function chooseRoom(phone: Phone): Promise<void> {
  // The hotels' buttons carry a name after the colon, which tells them from the plain "Book Now"
  // of a room. The results must be on the screen already.
  await phone.page
    .getByRole('button', { name: /^Book Now: / })
    .first()
    .click();
  await phone.see('Select a room');
  await phone.press('Book Now');
  await phone.press('Book on Velmora');
}

journey(
  'a flight is paid for in the app, the answer lost, the app killed',
  async (phone) => {
    await phone.open('/search');
    await signInAs(phone, 'adam');
    // A token for the same user lets the journey ask the backend directly, past the app, which
    // bookings exist in the end.
    const { token } = await phone.tell('sample', { name: 'adam' });
    const backend = openPhone(phone.address, token);
    // Without an offer there is nothing to pay for.
    await phone.open('/checkout/flight');
    await phone.see('This screen doesn’t exist.');

    // Sent twice: as the query that finds the offer, and as JSON within the checkout's address.
    // Being strings throughout, it fits URLSearchParams as it is.
    const search = {
      start_location: 'LIS',
      end_location: 'LHR',
      start_date: '2027-01-20',
      end_date: '',
      adults: '1',
      children_ages: '',
      one_way: 'true',
    };
    const { flights } = await backend.get(`/flights/search?${new URLSearchParams(search)}`);
    const offer = (flights as FlightOffer[]).find(({ source }) => source === 'DUFFEL')!;
    // Each segment gives its carrier and number as one word: XX with 12, then YY with 34, become
    // "XX12,YY34".
    const flightNumbers = offer.itineraries[0].segments
      .map(({ carrierCode, number }) => carrierCode + number)
      .join(',');
    const address = {
      flightNumbers,
      offerId: offer.id,
      amount: String(offer.price.total),
      currency: offer.price.currency,
      route: 'LIS → LHR',
      adults: '1',
      searchParams: JSON.stringify(search),
    };
    await phone.open(`/checkout/flight?${new URLSearchParams(address)}`);
    await phone.see(`Pay ${offer.price.currency}`);

    // Another one comes along, and the price is that of two until they stay at home.
    const price = () => phone.read(/^Pay /);
    // The whole label of the button is kept, so the comparisons below are between texts such as
    // "Pay EUR 100.00", not between numbers.
    const alone = await price();
    await phone.press('Add traveler');
    await phone.see('Traveler 2');
    if ((await price()) === alone) throw new Error('Two fly at the price of one');
    await phone.press('Remove: Traveler 2');
    await phone.seeNoMore('Traveler 2');
    if ((await price()) !== alone) throw new Error('One flies at the price of two');

    // The first press comes too early on purpose: with fields left empty, the app has to name the
    // problem instead of opening the payment sheet.
    await phone.press(/^Pay /);
    await phone.see('Some fields are still empty.');
    // Month first: 27 cannot be a month, so the date written out below proves that the parts were
    // not swapped.
    await phone.type('Date of birth', '04/27/1990');
    await phone.see('April 27, 1990');
    await phone.type('Phone', '+351 912 345 678');
    await phone.press('Male');

    // Has to be in place before paying. The payment itself goes through, but the app never learns
    // how its confirmation ended, so it must warn against paying twice.
    await phone.tell('misbehave', { match: '^/flight_bookings/.*/confirm', loseAnswer: true });
    await phone.press(/^Pay /);
    await phone.payByCard();
    await phone.see('Don’t pay again yet');

    // Killed, and opened by a traveller who wonders whether they have a flight.
    await phone.open('/');
    // Without this, later confirmations would lose their answers too.
    await phone.behave();
    // Runs a minute of the app's timers at once, so that it looks again at the unfinished payment.
    await phone.set.advance(60_000);
    await phone.see(/LIS → LHR is paid and booked/);
    const { bookings } = await backend.get('/flight_bookings');
    const states = (bookings as { status: string }[]).map(({ status }) => status);
    // Exactly one booking passes. Two would join to "booked,booked", and none to an empty text,
    // which the message shows as "none".
    if (states.join() !== 'booked') throw new Error(`Bookings: ${states.join() || 'none'}`);
  },
  { android: true, expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);

journey('a hotel is charged although its sheet says no, and is cancelled later', async (phone) => {
  await phone.open('/');
  await signInAs(phone, 'adam');
  await phone.open('/');
  await say(phone, 'Hotels in Lisbon from 10 to 13 June for three adults');
  await phone.see(/^\d+ properties found$/);
  const found = phone.page.getByText(/^€[\d,]+ total$/).first();
  // Drops all but the digits: "€1,234 total" becomes 1234. The list shows whole euros, so the
  // exact rate is rounded before it is compared.
  const price = Number((await found.innerText()).replace(/\D/g, ''));
  await chooseRoom(phone);

  await phone.see(/ · 3 nights\n1 room · 3 adults\n/);
  // Goes from the visible label to the element around it and takes the first amount there: "EUR
  // 120.50" gives 120.5. A row without an amount throws.
  const amountAt = async (label: string) => {
    const row = phone.page
      .getByText(label, { exact: true })
      .filter({ visible: true })
      .locator('..');
    return Number(/EUR ([\d.]+)/.exec(await row.innerText())![1]);
  };
  const rate = await amountAt('Room rate');
  if (Math.round(rate) !== price) throw new Error(`€${price} in the list, then ${rate}`);
  const total = await amountAt('Total');
  const fee = await amountAt('Service fee');
  // Compares whole cents, since sums of fractions are inexact: 0.1 + 0.2 is not quite 0.3.
  if (Math.round(100 * (rate + fee)) !== Math.round(100 * total))
    throw new Error(`${rate} and ${fee} make ${total}`);
  await phone.see(/Non-refundable$/);
  const isLost = `If you cancel, you get nothing back of EUR ${total.toFixed(2)}.`;
  await phone.see(isLost);
  await phone.screenshot('hotel checkout');

  // Guests are counted from 1, as on the screen, but `nth` counts from 0: guest 3 is nth(2).
  const ofGuest = (position: number, field: string) =>
    phone.page.getByRole('textbox', { name: field }).nth(position - 1);
  for (const guest of [2, 3]) {
    await ofGuest(guest, 'First name').fill('Eve');
    await ofGuest(guest, 'Last name').fill('Novak');
    // The third guest's email stays empty, so the first attempt to pay must be refused; it is
    // filled in before the second.
    if (guest === 2) await ofGuest(guest, 'Email').fill('eve@example.com');
  }
  await phone.press(`Pay EUR ${total.toFixed(2)}`);
  await phone.see('Some fields are still empty.');
  await ofGuest(3, 'Email').fill('eve@example.com');
  await phone.press(`Pay EUR ${total.toFixed(2)}`);
  // The sheet stays open after the refusal, so another card can be chosen without pressing Pay
  // again.
  await phone.press('Card that is declined');
  await phone.see('Your card was declined. Try another one.');
  // The sheet's word is not enough here: the app has to find out that the money was taken, and
  // show the booking.
  await phone.press('Card that is charged, but reported as canceled');
  await phone.see('You’re booked!');
  await phone.see(`EUR ${total.toFixed(2)}`);
  const reference = await phone.page.getByText(/^[A-Z0-9]{6}$/).innerText();
  await phone.screenshot('hotel booked');
  await phone.press('Done');
  await phone.see(`Reference ${reference}`);
  // Going back must not lead to a room that could be booked a second time.
  await phone.press('Back');
  await phone.seeNoMore(/^Book Now/);

  await phone.open('/');
  await phone.press('Profile');
  await phone.press('My Bookings');
  await phone.see(`Reference ${reference}`);
  await phone.see(/\n1 room · 3 adults\n.+/);
  if ((await amountAt('Paid')) !== total) throw new Error('Charged something else');
  await phone.screenshot('my bookings');
  await phone.press(/^Cancel booking: /);
  await phone.see(/you get nothing back of/);
  await phone.press('Cancel booking');
  await phone.see('Canceled');
  // Zero is what the checkout and the question before cancelling both announced for this rate.
  if ((await amountAt('Refund')) !== 0) throw new Error('The room was sold without a refund');
  await phone.seeNoMore(/^Cancel booking/);
  await phone.screenshot('my bookings, cancelled');
});

journey('a room leads back to its trip, which tells of it when it has moved', async (phone) => {
  await signInAs(phone, 'adam');
  await phone.open('/my-trips');
  await phone.page.getByRole('button', { name: 'View Trip' }).first().click();
  await phone.press('Search Flights, Hotels');
  await phone.press('Hotels');
  await phone.press('Search Hotels');
  await phone.see(/^\d+ properties found$/);
  await phone.page.getByRole('tab', { name: 'My Trips', selected: true }).waitFor();
  await phone.screenshot('hotels for a trip');
  await chooseRoom(phone);
  const guests = phone.page.getByRole('textbox', { name: 'First name' });
  // `count` does not wait. Read before the form is there, it would be 0 and the loop would fill in
  // nobody.
  await guests.last().waitFor();
  // Starts at 1 because the first guest's fields are left as they stand.
  for (let i = 1; i < (await guests.count()); i++)
    for (const [field, text] of [
      ['First name', 'Eve'],
      ['Last name', 'Novak'],
      ['Email', 'eve@example.com'],
    ])
      await phone.page.getByRole('textbox', { name: field }).nth(i).fill(text);
  await phone.press(/^Pay /);
  await phone.payByCard();
  await phone.see('You’re booked!');
  await phone.see('My Bookings');
  await phone.screenshot('hotel booked for a trip');
  await phone.press('Done');
  await phone.see('More actions');
  await phone.seeNoMore('Select a room');

  // The room stays paid for when the trip moves.
  const isMissed = /^This plan doesn’t fit your bookings: \w+/;
  await phone.open('/my-trips');
  await phone.press(/^Change dates, /);
  await phone.press(/ 20, /);
  await phone.press('Save dates');
  await phone.press('View Trip');
  await phone.see(isMissed);
  await phone.page.getByText(isMissed).scrollIntoViewIfNeeded();
  await phone.screenshot('trip that has left its booked room behind');
  await phone.open('/');
  await phone.press('Profile');
  await phone.press('My Bookings');
  await phone.press(/^Cancel booking: /);
  await phone.confirm('Cancel booking');
  await phone.see('Canceled');
  await phone.open('/my-trips');
  await phone.press('View Trip');
  await phone.see('More actions');
  await phone.seeNoMore(isMissed);
});

journey(
  'a flight that was paid for is known to its trip, which asks no more what it costs',
  async (phone) => {
    const { id } = await trackTrip(phone, { adults: 2 });
    await phone.open(`/user-trip/${id}`);
    await phone.press('Flights and stays');
    await phone.page.getByText('London → Porto', { exact: true }).first().click();
    await phone.press('Buy now (live price)');
    await phone.see('Book Now');
    await phone.page
      .getByRole('button', { name: /^Book Now/ })
      .first()
      .click();
    await phone.press('Book on Velmora');
    await phone.see('Traveler 2');
    const fill = (field: string, position: number, text: string) =>
      phone.page.getByRole('textbox', { name: field }).nth(position).fill(text);
    await fill('First name', 1, 'Eve');
    await fill('Last name', 1, 'Novak');
    await fill('Email', 1, 'eve@example.com');
    for (const position of [0, 1]) {
      await fill('Date of birth', position, '04/27/1990');
      await fill('Phone', position, '+351 912 345 678');
      await phone.control('Male').nth(position).click();
    }
    await phone.press(/^Pay /);
    await phone.payByCard();
    await phone.see('You’re booked!');
    await phone.press('Done');
    await phone.see('2 adults · 1 stay');
    // The flight is booked now, so it must no longer be listed as one to buy, nor may the trip
    // claim that none is tracked.
    await phone.seeNoMore('London → Porto');
    await phone.seeNoMore(/^No flight is tracked yet/);
    await phone.page
      .getByRole('button', { name: /^Details/ })
      .first()
      .click();
    await phone.see(/ — Arrival Flight Day$/);
    await phone.see(/^[A-Z]{3} \d\d:\d\d → OPO \d\d:\d\d$/);
    await phone.screenshot('first day after the flight was booked');
    await phone.open('/');
    await say(phone, 'When is my flight?');
    await phone.see(/^Your flight is .+ at \d\d:\d\d\.$/);
  },
);
