import { scriptBackend } from '@/core/client/scriptedBackend';
import { newWaiting } from '@/core/outbox/newWaiting';
import { session } from '@/core/session/session';
import { dialog } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import type { SheetEnding } from '@/platform/payments/stripeSheet.types';

import { leaveCheckout, pay, resumePayment } from './checkout';
import { checkoutState, type OpenPayment } from './checkoutState';
import { openPayments } from './openPayments';
import { standInAsks } from './standIn/standInSheet';

const wish = (title: string) => ({
  kind: 'hotel' as const,
  title,
  total: 'EUR 1',
  request: { offer_id: title, guests: [], occupancy: 1, hotel_summary: { name: title } },
});
const created = (id: number) => [200, { booking: { id }, client_secret: `secret ${id}` }] as const;

function openScreen() {
  const stop = checkoutState.subscribe(() => {});
  return () => {
    stop();
    leaveCheckout();
  };
}
const settled = () => new Promise((done) => setImmediate(done));

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  await session.signIn('token', { id: 1 });
});
afterEach(async () => {
  // No question goes on in the next test.
  await openPayments.discard(() => true);
  await clock.advance(60_000);
});

test('a room that was left while its payment was prepared is never asked for over the next one', async () => {
  let answerFirst = (_: ReturnType<typeof created>) => {};
  scriptBackend({
    'POST /hotel_bookings': [
      new Promise<ReturnType<typeof created>>((done) => (answerFirst = done)),
      created(2),
    ],
    'POST /hotel_bookings/2/confirm': [200, { booking: { id: 2, status: 'failed' } }],
  });
  const leave = openScreen();
  void pay(wish('York House'));
  await settled();
  leave();
  openScreen();
  await settled();
  const paid = pay(wish('Ritz'));
  answerFirst(created(1));
  while (!standInAsks.state.asked) await settled();
  expect(standInAsks.state.asked.secret).toBe('secret 2');

  // Charged, and the hotel has no room after all.
  standInAsks.state.asked.end({ kind: 'completed' });
  await paid;
  expect(checkoutState.state).toEqual({ phase: 'failed', message: 'Ritz' });
});

test('a sheet that never told of its end keeps nobody, and only whoever paid hears of the payment', async () => {
  scriptBackend({
    'POST /hotel_bookings': created(3) as never,
    'POST /hotel_bookings/3/confirm': 'lost',
  });
  const leave = openScreen();
  const paid = pay(wish('York House'));
  while (!standInAsks.state.asked) await settled();
  leave();
  openScreen();
  await paid;
  expect(checkoutState.state.phase).toBe('unsure');

  await session.signIn('another', { id: 2 });
  await resumePayment();
  expect(checkoutState.state).toEqual({ phase: 'form' });

  const booking = { id: 3, status: 'booked', hotel_confirmation_code: 'ABC' };
  scriptBackend({ 'POST /hotel_bookings/3/confirm': [200, { booking }] });
  await session.signIn('token', { id: 1 });
  await resumePayment();
  expect(checkoutState.state).toMatchObject({ phase: 'booked', reference: 'ABC' });
});

test('a sheet that was left reports no payment as canceled: the backend says what became of it', async () => {
  scriptBackend({
    'POST /hotel_bookings': created(5) as never,
    'POST /hotel_bookings/5/confirm': [402, { error: 'Not paid', error_code: 'not_paid' }],
  });
  const leave = openScreen();
  const paid = pay(wish('Savoy'));
  while (standInAsks.state.asked?.secret !== 'secret 5') await settled();
  leave();
  openScreen();
  await paid;
  expect(checkoutState.state).toEqual({
    phase: 'failed',
    message: expect.stringContaining('Savoy didn’t go through'),
  });
});

test('a price that the form did not show is agreed to before anything is paid', async () => {
  // The backend names its bookings as it likes.
  const booking = { id: 'h-4', total_amount: 95.9, currency: 'EUR' };
  scriptBackend({
    'POST /hotel_bookings': [
      [200, { booking, client_secret: 'secret' }],
      [200, { booking, client_secret: 'secret' }],
      [409, { error: 'Booked', error_code: 'already_booked' }],
    ],
    'POST /hotel_bookings/h-4/confirm': [200, { booking: { ...booking, status: 'booked' } }],
  });
  let choice = 0;
  jest.spyOn(dialog, 'ask').mockImplementation(({ buttons }) => buttons![choice].onPress?.());
  openScreen();
  await pay(wish('Ritz'));
  expect(checkoutState.state).toEqual({ phase: 'form' });

  choice = 1;
  const paid = pay(wish('Ritz'));
  while (standInAsks.state.asked?.secret !== 'secret') await settled();
  standInAsks.state.asked.end({ kind: 'completed' });
  await paid;
  expect(checkoutState.state).toMatchObject({ phase: 'booked', payment: { total: 'EUR 95.90' } });

  // On the second phone.
  await pay(wish('Ritz'));
  expect(checkoutState.state).toEqual({ phase: 'bookedBefore' });
});

/** The sheet of the purchase with this number opens, and ends so. */
async function endSheet(id: number, ending: SheetEnding): Promise<void> {
  while (standInAsks.state.asked?.secret !== `secret ${id}`) await settled();
  standInAsks.state.asked.end(ending);
}
const pending = [200, { booking: { id: 1, status: 'pending_payment' } }] as const;
const booked = (id: number) => [200, { booking: { id, status: 'booked' } }] as const;
const never = new Promise<never>(() => {});
/** Somebody opens the sheet for it, and closes that. */
async function closeSheet(id: number): Promise<void> {
  const paid = pay(wish('Ritz'));
  await endSheet(id, { kind: 'canceled' });
  await paid;
  await settled();
}

test.each([
  ['refuses', [422, { error: 'Nothing was paid' }]],
  ['is at work', [409, { error: 'Wait' }]],
  ['fails', [500]],
  ['waits for the payment', pending],
  ['has booked nothing', [200, { booking: { id: 1, status: 'failed' } }]],
] as const)('who pays nothing hears nothing of it where the backend %s', async (_, answer) => {
  const notice = jest.spyOn(dialog, 'notice');
  scriptBackend({
    'POST /hotel_bookings': [created(11), created(12), created(13)],
    'POST /hotel_bookings/11/confirm': answer as never,
    'POST /hotel_bookings/12/confirm': answer as never,
    'POST /hotel_bookings/13/confirm': answer as never,
  });
  openScreen();
  const closed = pay(wish('Ritz'));
  await endSheet(11, { kind: 'canceled' });
  await closed;
  expect(checkoutState.state.phase).toBe('form');

  const declined = pay(wish('Ritz'));
  await endSheet(12, { kind: 'failed', message: 'Declined' });
  await declined;
  await settled();
  expect(checkoutState.state).toMatchObject({ phase: 'failed', message: 'Declined' });

  const third = pay(wish('Ritz'));
  await endSheet(13, { kind: 'canceled' });
  await third;
  expect(notice).not.toHaveBeenCalled();
});

test('who was charged after all reads that instead of paying again, also where several sheets were closed', async () => {
  const booking = { id: 22, status: 'booked', hotel_confirmation_code: 'ABC' };
  const backend = scriptBackend({
    'POST /hotel_bookings': [created(21), created(22)],
    'POST /hotel_bookings/21/confirm': [503],
    'POST /hotel_bookings/22/confirm': [[500], 'lost', [200, { booking }]],
  });
  openScreen();
  for (const [id, title] of [
    [21, 'Ritz'],
    [22, 'Savoy'],
  ] as const) {
    const closed = pay(wish(title));
    await endSheet(id, { kind: 'canceled' });
    await closed;
  }
  await settled();
  await pay(wish('Savoy'));
  expect(checkoutState.state).toMatchObject({ phase: 'booked', reference: 'ABC' });
  expect(backend.names().filter((name) => name === 'POST /hotel_bookings')).toHaveLength(2);
});

test.each([
  ['for an hour where the app was closed in the sheet', undefined, ['unsure', 'paying']],
  ['until it is answered where the sheet says that it was paid', 'completed', ['unsure', 'unsure']],
] as const)('an open payment holds up others %s', async (_, ending, phases) => {
  const { title, total } = wish('Ritz');
  const payment = {
    ...newWaiting('hotel 31'),
    kind: 'hotel',
    bookingId: 31,
    title,
    total,
    ending,
  };
  await openPayments.put(payment as OpenPayment);
  scriptBackend({
    'POST /hotel_bookings': created(32) as never,
    'POST /hotel_bookings/31/confirm': [409],
    'POST /hotel_bookings/32/confirm': [402],
  });
  openScreen();
  for (const phase of phases) {
    const paid = pay(wish('Savoy'));
    const over = paid.then(() => true);
    while (!standInAsks.state.asked && !(await Promise.race([over, settled()])));
    expect(checkoutState.state.phase).toBe(phase);
    standInAsks.state.asked?.end({ kind: 'canceled' });
    await paid;
    await clock.advance(3_600_000);
  }
});

test.each([
  ['wants a pause', [503]],
  ['keeps silent', never],
] as const)(
  'who pays is booked although the backend %s about a sheet that was closed',
  async (_, answer) => {
    scriptBackend({
      'POST /hotel_bookings': [created(41), created(42)],
      'POST /hotel_bookings/41/confirm': answer as never,
      'POST /hotel_bookings/42/confirm': booked(42) as never,
    });
    openScreen();
    await closeSheet(41);
    void pay(wish('Savoy'));
    // So long does it take until the sheet is open, and the card typed in.
    for (let minutes = 0; minutes < 3; minutes++) {
      await clock.advance(60_000);
      await settled();
    }
    standInAsks.state.asked?.end({ kind: 'completed' });
    await settled();
    expect(checkoutState.state).toMatchObject({ phase: 'booked', payment: { title: 'Savoy' } });
  },
);

test('who was charged after all sees no second sheet, however late the backend says so', async () => {
  let answer = (_: ReturnType<typeof booked>) => {};
  let prepare = (_: ReturnType<typeof created>) => {};
  const backend = scriptBackend({
    'POST /hotel_bookings': [created(51), new Promise((done) => (prepare = done))],
    'POST /hotel_bookings/51/confirm': [never, new Promise((done) => (answer = done))],
  });
  openScreen();
  await closeSheet(51);
  const next = pay(wish('Savoy'));
  await settled();
  await clock.advance(30_000);
  await settled();
  expect(backend.names().at(-1)).toBe('POST /hotel_bookings');
  answer(booked(51));
  await settled();
  prepare(created(52));
  await next;
  expect(checkoutState.state).toMatchObject({ phase: 'booked', payment: { title: 'Ritz' } });
});

test('an answer in the moment of the press on “Pay” is not missed', async () => {
  let answer = (_: ReturnType<typeof booked>) => {};
  scriptBackend({
    'POST /hotel_bookings': [created(61)],
    'POST /hotel_bookings/61/confirm': new Promise((done) => (answer = done)) as never,
  });
  openScreen();
  await closeSheet(61);
  const { read } = openPayments;
  jest.spyOn(openPayments, 'read').mockImplementationOnce(async () => {
    answer(booked(61));
    await settled();
    return read();
  });
  await pay(wish('Savoy'));
  expect(checkoutState.state.phase).toBe('booked');
});

test.each([
  [5, 1],
  [30, 0],
])(
  'after %i hours of failures the backend is still asked about %i closed sheets',
  async (hours, left) => {
    scriptBackend({
      'POST /hotel_bookings': created(71) as never,
      'POST /hotel_bookings/71/confirm': [500] as never,
    });
    openScreen();
    await closeSheet(71);
    for (let quarter = 0; quarter < 4 * hours; quarter++) {
      await clock.advance(900_000);
      await settled();
    }
    expect(await openPayments.read()).toHaveLength(left);
  },
);
