import { journey } from './harness';
import { type Phone, answerProvider } from './phone';
import { say } from './say';
import { signInAs } from './signInAs';
import { trackTrip } from './trackTrip';

const DAY = 86_400_000;
const GUEST_LIMIT = 5;

async function findFlights(phone: Phone): Promise<void> {
  await phone.open('/');
  await say(phone, 'Flights from Lisbon to Rome from 10 to 14 June for two adults');
  await phone.see(/^Found \d+ flights$/);
}

/** Presses it on the first flight that isn't tracked yet. */
const track = (phone: Phone) =>
  phone.page
    .getByRole('button', { name: /^Track price/ })
    .first()
    .click();

journey('a tracked flight says when it has become cheaper', async (phone) => {
  await signInAs(phone, 'maya');
  await findFlights(phone);
  // Its price falls in the weeks to come.
  await phone.press(/^Track price: TP 2932/);
  await phone.see('Now tracking this flight');
  await phone.press('OK');
  await phone.see('Tracking price');
  await phone.screenshot('tracking flights');

  await phone.close();
  await phone.letPass(40 * DAY);
  await phone.open('/notifications');
  await phone.press(/^New, The price fell by \d+%, Lisbon/);
  await phone.see('Lisbon → Rome');
  await phone.screenshot('tracking detail');

  await phone.press(/^Buy now \(/);
  const tracked = phone.control(/^Tracking price: TP 2932/);
  await phone.until('the list begins with that flight', async () => {
    const box = await tracked.boundingBox();
    return !!box && box.y > 0 && box.y < 600;
  });
  await phone.screenshot('tracked flight');
});

journey('a guest hears of a cheaper flight as well', async (phone) => {
  await findFlights(phone);
  await phone.press(/^Track price: TP 2932/);
  await phone.press('OK');
  await phone.close();
  await phone.letPass(40 * DAY);
  await phone.open('/plan');
  await phone.press(/^The price fell by \d+%: Lisbon/);
  await phone.see(/% below/);
});

journey(
  'a tracked flight moves to another day, and costs what it does on that day',
  async (phone) => {
    await signInAs(phone, 'maya');
    await findFlights(phone);
    await phone.press(/^Track price: TP 2932/);
    await phone.press('OK');
    await phone.press(/^Tracking price: TP 2932/);
    await phone.press('Edit');
    await phone.see(/^Tracking: TP2932/);
    await phone.press('Search Flights');
    await phone.press(/Jun 12/);
    await phone.see(/Jun 12 – 16/);

    const sheet = phone.page.getByRole('dialog', { name: 'Edit' });
    const cheapest = await sheet
      .getByText(/^€\S+ total/)
      .first()
      .innerText();
    await phone.screenshot('tracking edit');
    await phone.press(/^Track cheapest/);
    await sheet.waitFor({ state: 'hidden' });
    await phone.see(/Jun 12 – 16/);
    await phone.see('Cheapest fare');
    await phone.see(cheapest);
    await phone.screenshot('tracking edited');
  },
);

journey(
  'the room that was picked in German is the one that is booked in English',
  async (phone) => {
    const { backend, id } = await trackTrip(phone);
    await backend.post('/change_locale', { locale: 'de' });
    await phone.open(`/user-trip/${id}`);
    await phone.press('Flüge und Unterkünfte');
    await phone.press('Unterkunft hinzufügen');
    await phone.press('Hotels suchen');
    const first = (name: RegExp) => phone.page.getByRole('button', { name }).first().click();
    await first(/^Zimmer ansehen/);
    await first(/^Diesen Preis beobachten: .*Mit Frühstück/);
    await phone.press('OK');
    await phone.close();

    await phone.letPass(5 * DAY);
    await backend.post('/change_locale', { locale: 'en' });
    const { trackings } = await backend.get('/price_trackings');
    await phone.open(`/search/price-tracking/${trackings[0].id}`);
    // Until then the price is that of five days ago.
    await phone.page.waitForLoadState('networkidle');
    const price = await phone.page.getByText(/ total · 1 room · 2 adults$/).innerText();
    await phone.screenshot('tracking a room');
    await phone.press(/^Book now/);
    const chosen = phone.page.getByRole('radio', { checked: true });
    const [total] = price.split(' ');
    const facts = (await chosen.innerText()).split('\n').slice(1).join();
    if (facts !== `Breakfast included,Refundable,${total},total`)
      throw new Error(`${price} was tracked, and chosen is ${facts}`);
    await phone.screenshot('tracked room');
  },
);

journey('a guest who reaches the limit signs in and keeps what is tracked', async (phone) => {
  await findFlights(phone);
  for (let i = 0; i < GUEST_LIMIT; i++) {
    await track(phone);
    await phone.see('Now tracking this flight');
    await phone.press('OK');
    await phone.seeNoMore('Now tracking this flight');
  }
  await track(phone);
  await phone.see(/^As a guest you can track 5 prices/);
  await phone.screenshot('tracking limit');
  await phone.press('Sign in');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.see('Now tracking this flight');
  await phone.press('OK');

  await phone.press('Tracked Prices');
  await phone.see(/^6 of 15 tracked/);
  await phone.offline();
  await phone.open('/search/price-tracking');
  await phone.see(/^6 of 15 tracked/);
  await phone.see(/^Network connection failed/);
  await phone.screenshot('tracking offline');
});
