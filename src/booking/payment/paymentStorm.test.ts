import { join } from 'node:path';
import Database from 'libsql';

import { testStorms } from '@/core/outbox/storm.testkit';
import { formatPaid } from '@/core/texts/format';
import { clock } from '@/platform/clock/clock';
import { priceBreakdown } from '@/records/cardFee';
import type { FlightPassenger } from '@/records/booking';
import type { FlightOffer } from '@/records/flightOffer';

import { openPhone } from '../../../server/testing/phone';

const load = jest.requireActual;

function loadApp() {
  load<typeof import('@/booking/start')>('@/booking/start').startBooking();
  return {
    ...load<typeof import('@/core/ui/dialog')>('@/core/ui/dialog'),
    ...load<typeof import('./checkout')>('./checkout'),
    ...load<typeof import('./checkoutState')>('./checkoutState'),
    ...load<typeof import('./checkoutTexts')>('./checkoutTexts'),
    ...load<typeof import('./openPayments')>('./openPayments'),
    ...load<typeof import('./standIn/standInSheet')>('./standIn/standInSheet'),
  };
}
type App = ReturnType<typeof loadApp>;
type Asked = NonNullable<App['standInAsks']['state']['asked']>;

interface Wish {
  offer: FlightOffer;
  title: string;
  /** What the app has said last. */
  told?: 'booked' | 'not booked';
}

const costOf = ({ offer: { price } }: Wish) =>
  formatPaid('en', priceBreakdown(price.total).total, price.currency);

const adam: FlightPassenger = {
  title: 'mr',
  gender: 'm',
  given_name: 'Adam',
  family_name: 'Reyes',
  born_on: '1990-04-27',
  email: 'adam@example.com',
  phone_number: '1',
};

testStorms(
  'whatever gets lost, each flight is charged and booked once, and the traveller knows',
  { load: loadApp, calls: '^/flight_bookings', names: ['adam', 'maya'], storms: 8, steps: 30 },
  async (storm) => {
    const { roll, pick, story, data, backend, people, trouble, misbehave } = storm;
    let leaveScreen = () => {};
    const traveller = openPhone(storm.origin, people[0].token);
    const flightsIn = async (days: number): Promise<FlightOffer[]> => {
      const date = new Date(clock.now() + days * 86_400_000).toISOString().slice(0, 10);
      const search = `start_location=LIS&end_location=LHR&start_date=${date}&adults=1&one_way=true`;
      return (await traveller.get(`/flights/search?${search}`)).flights;
    };
    const flights = (await Promise.all([30, 31, 32, 33, 34].map(flightsIn))).flat();
    const departs = ({ itineraries }: FlightOffer) => itineraries[0].segments[0].departure.at;
    const wishes = [
      ...new Map(
        flights
          .filter(({ source }) => source === 'DUFFEL')
          .map((offer): [string, Wish] => [departs(offer), { offer, title: departs(offer) }]),
      ).values(),
    ];
    const tell = (title: string, told: Wish['told']) => {
      story.push(`${title}: ${told}`);
      wishes.find((wish) => title === wish.title)!.told = told;
    };

    /** Questions about payments that are still being made. */
    let early = 0;
    /** What the card company does with the traveller's card, also when the app has gone meanwhile. */
    const chargeOutside = ({ secret }: Asked) =>
      backend.post(`/card_payments/${encodeURIComponent(secret)}/charge`);
    const endings: Record<string, (asked: Asked) => Promise<unknown>> = {
      async paid(asked) {
        await storm.app.charge(asked.secret).then(
          () => asked.end({ kind: 'completed' }),
          () => asked.end({ kind: 'failed', message: 'No answer' }),
        );
      },
      closed: async ({ end }) => end({ kind: 'canceled' }),
      declined: async ({ end }) => end({ kind: 'failed', message: 'Declined' }),
      async paidButCancelled(asked) {
        await chargeOutside(asked);
        asked.end({ kind: 'canceled' });
      },
      async paidButFailed(asked) {
        await chargeOutside(asked);
        asked.end({ kind: 'failed', message: 'Lost' });
      },
      /** The bank asks in another app, and the phone ends ours. */
      async killedAtTheBank(asked) {
        const answersLater = roll() < 0.5;
        if (!answersLater) await chargeOutside(asked);
        restarting = storm.restart();
        if (answersLater)
          await storm.phone.rest(Math.floor(roll() * 300)).then(() => chargeOutside(asked));
      },
      async networkChanges(asked) {
        const life = storm.app;
        const attempts = async () =>
          (await life.openPayments.read()).reduce((sum, one) => sum + one.attempts, 0);
        const before = await attempts();
        storm.phone.connect(false);
        await storm.phone.rest(20);
        storm.phone.connect(true);
        await storm.phone.rest(Math.floor(roll() * 200));
        if ((await attempts()) > before && storm.app === life) early++;
        await endings.paid(asked);
      },
    };

    let restarting: Promise<unknown> = Promise.resolve();
    async function wake(): Promise<void> {
      const { dialog, checkoutTexts, standInAsks, session } = storm.app;
      jest.spyOn(dialog, 'notice').mockImplementation((title, message) => {
        const wish = wishes.find((one) => message!.includes(one.title))!;
        const isBooked = title === checkoutTexts.t('checkout.booked_title');
        tell(wish.title, isBooked ? 'booked' : 'not booked');
      });
      standInAsks.subscribe(({ asked }) => {
        if (!asked) return;
        const ending = pick(Object.keys(endings));
        story.push(`sheet: ${ending}`);
        void endings[ending](asked);
      });
      leaveScreen = () => {};
      await storm.phone.until(session.start());
    }

    /** The checkout's screen, which tells of the flight that it shows. */
    function openScreen(wish: Wish): void {
      leaveScreen();
      let before = storm.app.checkoutState.state.phase;
      const stop = storm.app.checkoutState.subscribe((state) => {
        if (state.phase === 'booked') tell(state.payment.title, 'booked');
        const isOver = state.phase === 'failed' || state.phase === 'form';
        if (isOver && ['paying', 'booking'].includes(before)) tell(wish.title, 'not booked');
        before = state.phase;
      });
      leaveScreen = () => {
        stop();
        storm.app.leaveCheckout();
      };
    }

    const next = () => wishes.find(({ told }) => told !== 'booked')!;
    const events = {
      ...trouble,
      async pay() {
        if (storm.who !== people[0]) await storm.enter(people[0]);
        if (roll() < 0.7) storm.phone.connect(true);
        const wish = next();
        story.push(`wants ${wish.title}`);
        openScreen(wish);
        const { pay } = storm.app;
        const press = () =>
          pay({
            kind: 'flight',
            title: wish.title,
            total: costOf(wish),
            request: { offer_id: wish.offer.id, passengers: [adam] },
          });
        const presses = roll() < 0.3 ? Promise.all([press(), press()]) : press();
        // An app that was killed in the sheet never ends the payment itself.
        const life = storm.app;
        const isOver = async () => {
          const ended = presses.then(() => true);
          while (storm.app === life && !(await Promise.race([ended, storm.phone.rest(3)])));
        };
        await storm.survives(isOver(), 150);
        await restarting;
      },
      leave: () => leaveScreen(),
      lose: () => misbehave({ loseAnswer: true, times: 1 + Math.floor(roll() * 3) }),
      loseConfirm: () => misbehave({ match: '^/flight_bookings/.*/confirm', loseAnswer: true }),
      fail: () =>
        misbehave({
          match: '^/flight_bookings/.*/confirm',
          status: pick([500, 502, 503, 429, 408, 409]),
          times: 2,
        }),
      /** Not the backend's word: some network's on the way. */
      block: () =>
        misbehave({ status: pick([403, 404]), headers: { 'Content-Type': 'text/html' } }),
      wait: () => clock.advance(roll() * 60_000),
      async changeUser() {
        leaveScreen();
        await storm.changeUser();
      },
    };

    await storm.begin({ wake });
    await storm.rage(events, ['pay'], 0.45);
    await storm.restart();
    await storm.enter(people[0]);
    await storm.phone.calm(60_000);
    expect([story, await storm.app.openPayments.read()]).toEqual([story, []]);

    const database = new Database(join(data, 'velmora.db'), { readonly: true });
    const rows = database
      .prepare(
        `SELECT json_extract(doc, '$.offer_summary.slices[0].departing_at') AS title,
        json_extract(doc, '$.status') AS status, state
        FROM bookings JOIN card_payments USING (secret)`,
      )
      .all([]) as { title: string; status: string; state: string }[];
    database.close();
    for (const { title, told } of wishes) {
      const own = rows.filter((row) => row.title === title);
      const charged = own.filter(({ state }) => state === 'charged').length;
      const booked = own.filter(({ status }) => status === 'booked').length;
      const times = told === 'booked' ? 1 : 0;
      expect({ title, charged, booked, story }).toEqual({
        title,
        charged: times,
        booked: times,
        story,
      });
    }
    expect([early, story]).toEqual([0, story]);
  },
);
