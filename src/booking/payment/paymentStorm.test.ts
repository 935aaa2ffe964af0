import { join } from 'node:path';
import Database from 'libsql';

import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { FlightPassenger } from '@/records/booking';
import type { FlightOffer } from '@/records/flightOffer';
import type { User } from '@/records/user';

import { freshFolder, openPhone, startTestServer } from '../../../server/testing/phone';

/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 1);
const STORMS = Number(process.env.STORMS ?? 8);
const STEPS = 30;

function loadApp() {
  const load = jest.requireActual;
  const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
  load<typeof import('@/booking/start')>('@/booking/start').startBooking();
  return {
    session,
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

const adam: FlightPassenger = {
  title: 'mr',
  gender: 'm',
  ...{ given_name: 'Adam', family_name: 'Reyes' },
  ...{ born_on: '1990-04-27', email: 'adam@example.com', phone_number: '1' },
};

let end = async () => {};
afterEach(() => end());

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever gets lost, each flight is charged and booked once, and the traveller knows: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const roll = dice(seed);
    const pick = <T>(all: readonly T[]): T => all[Math.floor(roll() * all.length)];
    const data = freshFolder();
    const server = await startTestServer({ data });
    const backend = openPhone(server.origin);
    const phone = mortalPhone(server.origin, { kv, secrets, files }, loadApp);
    end = async () => {
      await phone.end();
      await kv.removeMany(await kv.keys());
      await server.close();
    };
    const story: string[] = [`seed ${seed}`];
    let app: App;
    let who = 'adam';
    let leaveScreen = () => {};
    const person = async () =>
      (await backend.post('/dev/sample', { name: who })) as { token: string; user: User };
    const enter = async (name: string) => {
      who = name;
      const { token, user } = await person();
      await phone.until(app.session.signIn(token, user));
    };

    const traveller = openPhone(server.origin, (await person()).token);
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
          .map((offer) => [departs(offer), { offer, title: departs(offer) } as Wish]),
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
        await app.charge(asked.secret).then(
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
        void restart();
        if (answersLater)
          await phone.rest(Math.floor(roll() * 300)).then(() => chargeOutside(asked));
      },
      async networkChanges(asked) {
        const life = app;
        phone.connect(false);
        await phone.rest(20);
        phone.connect(true);
        await phone.rest(Math.floor(roll() * 200));
        const asks = (await life.openPayments.read()).some(({ attempts }) => attempts > 0);
        if (asks && app === life) early++;
        await endings.paid(asked);
      },
    };

    let restarting: Promise<unknown> = Promise.resolve();
    function restart(): Promise<unknown> {
      story.push('killed');
      app = phone.start();
      jest.spyOn(app.dialog, 'notice').mockImplementation((title, message) => {
        const wish = wishes.find((one) => message!.includes(one.title))!;
        const isBooked = title === app.checkoutTexts.t('checkout.booked_title');
        tell(wish.title, isBooked ? 'booked' : 'not booked');
      });
      const { standInAsks } = app;
      standInAsks.subscribe(({ asked }) => {
        if (!asked) return;
        const ending = pick(Object.keys(endings));
        story.push(`sheet: ${ending}`);
        void endings[ending](asked);
      });
      leaveScreen = () => {};
      return (restarting = phone.until(app.session.start()));
    }

    /** The checkout's screen, which tells of the flight that it shows. */
    function openScreen(wish: Wish): void {
      leaveScreen();
      let before = app.checkoutState.state.phase;
      const stop = app.checkoutState.subscribe((state) => {
        if (state.phase === 'booked') tell(state.payment.title, 'booked');
        const isOver = state.phase === 'failed' || state.phase === 'form';
        if (isOver && before === 'booking') tell(wish.title, 'not booked');
        before = state.phase;
      });
      leaveScreen = () => {
        stop();
        app.leaveCheckout();
      };
    }

    const next = () => wishes.find(({ told }) => told !== 'booked')!;
    const misbehave = (rule: object) =>
      backend.post('/dev/misbehave', { match: '^/flight_bookings', times: 1, ...rule });
    const events: Record<string, () => unknown> = {
      async pay() {
        if (who !== 'adam') await enter('adam');
        if (roll() < 0.7) phone.connect(true);
        const wish = next();
        story.push(`wants ${wish.title}`);
        openScreen(wish);
        const { pay } = app;
        const press = () =>
          pay({
            ...{ kind: 'flight', title: wish.title, total: 'EUR 1' },
            request: { offer_id: wish.offer.id, passengers: [adam] },
          });
        const presses = roll() < 0.3 ? Promise.all([press(), press()]) : press();
        const killAfter = roll() < 0.2 ? Math.floor(roll() * 150) : Infinity;
        // An app that was killed in the sheet never ends the payment itself.
        const life = app;
        const isOver = (async () => {
          while (app === life && !(await Promise.race([presses.then(() => true), phone.rest(3)])));
        })();
        if (
          (await phone.until(
            isOver.then(() => true),
            killAfter,
          )) === null
        )
          await restart();
        await restarting;
      },
      leave: () => leaveScreen(),
      offline: () => phone.connect(false),
      online: () => phone.connect(true),
      lose: () => misbehave({ loseAnswer: true, times: 1 + Math.floor(roll() * 3) }),
      loseConfirm: () => misbehave({ match: '^/flight_bookings/.*/confirm', loseAnswer: true }),
      fail: () =>
        misbehave({
          match: '^/flight_bookings/.*/confirm',
          status: pick([500, 502, 503, 429, 408, 409]),
          times: 2,
        }),
      /** Not the backend's word: some network's on the way. */
      block: () => misbehave({ status: pick([403, 404]), body: 'Blocked' }),
      wait: () => clock.advance(roll() * 60_000),
      kill: restart,
      async changeUser() {
        leaveScreen();
        await phone.until(app.session.signOut());
        await enter(who === 'adam' ? 'maya' : 'adam');
      },
    };

    await restart();
    await enter('adam');
    for (let step = 0; step < STEPS; step++) {
      const name = roll() < 0.45 ? 'pay' : pick(Object.keys(events));
      if (!app!.session.store.getState().user) await enter(who);
      story.push(name);
      await events[name]();
      await phone.rest(Math.floor(roll() * 30));
    }

    await backend.call('DELETE', '/dev/misbehave');
    phone.connect(true);
    await restart();
    await enter('adam');
    await phone.calm(60_000);
    expect([story, await app!.openPayments.read()]).toEqual([story, []]);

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
  60_000,
);
