import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage, withTimeout } from '@/core/client/networkErrors';
import { repeatable } from '@/core/client/repeatable';
import { newWaiting } from '@/core/outbox/newWaiting';
import { presentUser } from '@/core/outbox/presentUser';
import { singleFlight } from '@/core/tools/useSingleFlight';
import type {
  BookingAnswer,
  FlightBooking,
  FlightBookingRequest,
  HotelBookingRequest,
} from '@/records/booking';
import type { PaymentSheet, SheetEnding } from '@/platform/payments/stripeSheet.types';

import { agreesToPay, totalOf } from './chargedTotal';
import { checkoutState, type OpenPayment } from './checkoutState';
import { BOOKING_PATHS } from './confirmBooking';
import { holdsUp, inSheet, openPayments, paymentSender, whilePaying } from './openPayments';
import { paymentSheet } from './paymentSheet';

type Purchase = Pick<OpenPayment, 'title' | 'total'> &
  (
    | { kind: 'flight'; request: FlightBookingRequest }
    | { kind: 'hotel'; request: HotelBookingRequest }
  );

const show = checkoutState.replaceState;
/** Two quick presses are one, and so are two screens. */
const oneAtATime = singleFlight();

/** The payments of whoever is signed in that the backend has still to answer for. */
async function openOnes(): Promise<OpenPayment[]> {
  const userId = presentUser();
  return (await openPayments.read()).filter((one) => one.userId === userId);
}

/** Asks the backend what became of a payment. The answer reaches the state by `whatBecame`. */
async function askFor(payment: OpenPayment): Promise<void> {
  show({ phase: 'booking', payment });
  await paymentSender.flush({ force: true });
  if (checkoutState.state.phase !== 'booking') return;
  // It may have been answered before anybody looked, and was told then.
  const isOpen = (await openOnes()).some((one) => one.client_key === payment.client_key);
  show(isOpen ? { phase: 'unsure', payment } : { phase: 'form' });
}

/** So long the next payment waits for an answer about those whose sheet was closed. */
const PATIENCE_MS = 30_000;

/** Whether nothing has been told since "Pay" was pressed. */
const isPreparing = (): boolean => checkoutState.state.phase === 'preparing';

/** Answers whether there was a payment that nothing else may be paid before. */
async function askForOpen(): Promise<boolean> {
  const open = (await openOnes()).find(holdsUp);
  if (open) await askFor(open);
  // Somebody else's, who has signed out, or an old one.
  else if (checkoutState.state.phase === 'unsure') show({ phase: 'form' });
  return !!open;
}

/** A booking that waits for its payment. */
type Begun = Pick<FlightBooking, 'id'> & Partial<FlightBooking>;

/** For whoever leaves: nobody waits any longer for the booking to be prepared, nor for the sheet. */
let abandon = () => {};

/** Answers what is paid and how its sheet has ended, or nothing where none has opened. */
async function begin(
  { kind, request, title, total: shown }: Purchase,
  sheet: PaymentSheet,
  left: Promise<undefined>,
) {
  const userId = presentUser() ?? undefined;
  const answer = await Promise.race([
    // Sent again, the same purchase goes on where it is.
    apiFetchJSON<BookingAnswer<Begun>>(BOOKING_PATHS[kind], repeatable('POST', request)),
    left,
  ]);
  // They have left meanwhile, and no sheet is to open over another screen.
  if (!answer || !checkoutState.listenerCount()) return;
  const { booking, client_secret: clientSecret } = answer;
  const total = totalOf(booking, shown);
  if (total !== shown && !(await Promise.race([agreesToPay(total, shown), left]))) return;
  // An answer that came late: an earlier one was paid after all.
  if (!isPreparing()) return;

  const payment: OpenPayment = {
    ...newWaiting(`${kind} ${booking.id}`),
    userId,
    kind,
    bookingId: booking.id,
    title,
    total,
  };
  const ending = await inSheet(payment, async () => {
    // On another phone.
    if (booking.status === 'paid') return { kind: 'completed' };
    show({ phase: 'paying', payment });
    const closed = sheet
      .pay({ clientSecret, returnURL: `mobile://checkout/${kind}` })
      .catch((error): SheetEnding => ({ kind: 'failed', message: getNetworkErrorMessage(error) }));
    // An open sheet lets nobody leave: it has not come yet, or never told of its end.
    return Promise.race([closed, left]);
  });
  return { payment, ending };
}

const inTurn = (step: () => Promise<unknown>): Promise<unknown> =>
  oneAtATime.run(() =>
    step()
      .catch((error: unknown) =>
        show(
          failureOf(error).code === 'already_booked'
            ? { phase: 'bookedBefore' }
            : { phase: 'failed', message: getNetworkErrorMessage(error) },
        ),
      )
      // What had to wait meanwhile.
      .finally(() => void paymentSender.flush()),
  );

/**
 * From the press on "Pay" to the booking. A sheet that was closed, or has failed, may have charged the
 * card all the same: the backend is asked about it in the background, and once more before the next one.
 */
export const pay = (purchase: Purchase): Promise<unknown> =>
  inTurn(async () => {
    const sheet = paymentSheet;
    if (!sheet) return;
    const left = new Promise<undefined>((done) => (abandon = () => done(undefined)));
    show({ phase: 'preparing' });
    if (await askForOpen()) return;
    const asked = withTimeout(paymentSender.flush({ last: true }), PATIENCE_MS).catch(() => null);
    if ((await Promise.race([asked, left])) === undefined) return show({ phase: 'form' });
    // One was paid after all, and the traveller reads that.
    if (!isPreparing() || (await askForOpen())) return;
    const paid = await whilePaying(() => begin(purchase, sheet, left));
    if (!paid) return isPreparing() ? show({ phase: 'form' }) : undefined;
    const { payment, ending } = paid;
    if (ending?.kind === 'canceled') show({ phase: 'form', payment });
    else if (ending?.kind === 'failed') show({ phase: 'failed', message: ending.message, payment });
    else await askFor(payment);
  });

/** For a checkout that opens, and for whoever doesn't want to wait for the next try. */
export const resumePayment = (): Promise<unknown> => inTurn(askForOpen);

/** What has ended is told once. */
export function leaveCheckout(): void {
  abandon();
  if (['form', 'booked', 'bookedBefore', 'failed'].includes(checkoutState.state.phase))
    show({ phase: 'form' });
}
