import { apiFetchJSON } from '@/core/client/apiFetch';
import { failureOf } from '@/core/client/failure';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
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
import { openPayments, paymentSender, whileInSheet } from './openPayments';
import { paymentSheet } from './paymentSheet';

type Purchase = Pick<OpenPayment, 'title' | 'total'> &
  (
    | { kind: 'flight'; request: FlightBookingRequest }
    | { kind: 'hotel'; request: HotelBookingRequest }
  );

const show = checkoutState.replaceState;
/** Two quick presses are one, and so are two screens. */
const oneAtATime = singleFlight();

/** The payments of whoever is signed in that nobody knows the end of. */
async function openOnes(): Promise<OpenPayment[]> {
  const userId = presentUser();
  return (await openPayments.read()).filter((one) => one.userId === userId);
}

/** Asks the backend what became of a payment. The answer reaches the state by `whatBecame`. */
async function askFor(payment: OpenPayment, ending?: SheetEnding): Promise<void> {
  show({ phase: 'booking', payment, ending });
  await paymentSender.flush({ force: true });
  if (checkoutState.state.phase !== 'booking') return;
  // It may have been answered before anybody looked, and was told then.
  const isOpen = (await openOnes()).some((one) => one.client_key === payment.client_key);
  show(isOpen ? { phase: 'unsure', payment } : { phase: 'form' });
}

/** Answers whether there was a payment that nobody knows the end of. */
async function askForOpen(): Promise<boolean> {
  const [open] = await openOnes();
  if (open) await askFor(open);
  // Somebody else's, who has signed out.
  else if (checkoutState.state.phase === 'unsure') show({ phase: 'form' });
  return !!open;
}

/** A booking that waits for its payment. */
type Begun = Pick<FlightBooking, 'id'> & Partial<FlightBooking>;

/** For whoever leaves: nobody waits any longer for the booking to be prepared, nor for the sheet. */
let abandon = () => {};

async function begin({ kind, request, title, total: shown }: Purchase, sheet: PaymentSheet) {
  const userId = presentUser() ?? undefined;
  const left = new Promise<undefined>((done) => (abandon = () => done(undefined)));
  show({ phase: 'preparing' });
  const answer = await Promise.race([
    // Sent again, the same purchase goes on where it is.
    apiFetchJSON<BookingAnswer<Begun>>(BOOKING_PATHS[kind], repeatable('POST', request)),
    left,
  ]);
  // They have left meanwhile, and no sheet is to open over another screen.
  if (!answer || !checkoutState.listenerCount()) return show({ phase: 'form' });
  const { booking, client_secret: clientSecret } = answer;
  const total = totalOf(booking, shown);
  if (total !== shown && !(await Promise.race([agreesToPay(total, shown), left])))
    return show({ phase: 'form' });

  const payment: OpenPayment = {
    ...newWaiting(`${kind} ${booking.id}`),
    userId,
    kind,
    bookingId: booking.id,
    title,
    total,
  };
  const ending = await whileInSheet(payment, async (): Promise<SheetEnding | undefined> => {
    // On another phone.
    if (booking.status === 'paid') return { kind: 'completed' };
    show({ phase: 'paying', payment });
    const closed = sheet
      .pay({ clientSecret, returnURL: `mobile://checkout/${kind}` })
      .catch((error): SheetEnding => ({ kind: 'failed', message: getNetworkErrorMessage(error) }));
    // An open sheet lets nobody leave: it has not come yet, or never told of its end.
    return Promise.race([closed, left]);
  });
  await askFor(payment, ending);
}

const inTurn = (step: () => Promise<unknown>): Promise<unknown> =>
  oneAtATime.run(() =>
    step().catch((error: unknown) =>
      show(
        failureOf(error).code === 'already_booked'
          ? { phase: 'bookedBefore' }
          : { phase: 'failed', message: getNetworkErrorMessage(error) },
      ),
    ),
  );

/**
 * From the press on "Pay" to the booking. As long as an earlier payment is open, its end is asked for
 * and nothing new begins.
 */
export const pay = (purchase: Purchase): Promise<unknown> =>
  inTurn(async () => {
    if (paymentSheet && !(await askForOpen())) await begin(purchase, paymentSheet);
  });

/** For a checkout that opens, and for whoever doesn't want to wait for the next try. */
export const resumePayment = (): Promise<unknown> => inTurn(askForOpen);

/** What has ended is told once. */
export function leaveCheckout(): void {
  abandon();
  if (['booked', 'bookedBefore', 'failed'].includes(checkoutState.state.phase))
    show({ phase: 'form' });
}
