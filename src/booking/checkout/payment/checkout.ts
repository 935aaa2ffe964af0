import { apiFetchJSON } from '@/core/client/apiFetch';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { newWaiting } from '@/core/outbox/newWaiting';
import { presentUser } from '@/core/outbox/presentUser';
import { singleFlight } from '@/core/tools/useSingleFlight';
import type { BookingAnswer, FlightBookingRequest, HotelBookingRequest } from '@/records/booking';
import type { PaymentSheet, SheetEnding } from '@/platform/payments/stripeSheet.types';

import { checkoutState, type OpenPayment } from './checkoutState';
import { openPayments, paymentSender, whileInSheet } from './openPayments';
import { paymentSheet } from './paymentSheet';

export type Purchase = Pick<OpenPayment, 'title' | 'total'> &
  (
    | { kind: 'flight'; request: FlightBookingRequest }
    | { kind: 'hotel'; request: HotelBookingRequest }
  );

const show = checkoutState.replaceState;
/** Two quick presses are one, and so are two screens. */
const oneAtATime = singleFlight();

async function isOpen({ client_key }: OpenPayment): Promise<boolean> {
  return (await openPayments.read()).some((one) => one.client_key === client_key);
}

/** Asks the backend what became of a payment. The answer reaches the state by `whatBecame`. */
async function askFor(payment: OpenPayment, ending?: SheetEnding): Promise<void> {
  show({ phase: 'booking', payment, ending });
  await paymentSender.flush({ force: true });
  if (checkoutState.state.phase !== 'booking') return;
  // It may have been answered before anybody looked, and was told then.
  show((await isOpen(payment)) ? { phase: 'unsure', payment } : { phase: 'form' });
}

/** Answers whether there was a payment that nobody knows the end of. */
async function askForOpen(): Promise<boolean> {
  const userId = presentUser();
  const open = (await openPayments.read()).find((one) => one.userId === userId);
  if (open) await askFor(open);
  return !!open;
}

async function begin({ kind, request, title, total }: Purchase, sheet: PaymentSheet) {
  const userId = presentUser() ?? undefined;
  show({ phase: 'preparing' });
  const { booking, client_secret: clientSecret } = await apiFetchJSON<
    BookingAnswer<{ id: number }>
  >(kind === 'flight' ? '/flight_bookings' : '/hotel_bookings', {
    method: 'POST',
    body: JSON.stringify(request),
  });
  // They have left meanwhile, and no sheet is to open over another screen.
  if (!checkoutState.listenerCount()) return show({ phase: 'form' });

  const payment: OpenPayment = {
    ...newWaiting(`${kind} ${booking.id}`),
    ...{ userId, kind, bookingId: booking.id, title, total },
  };
  const ending = await whileInSheet(payment, () => {
    show({ phase: 'paying', payment });
    return sheet
      .pay({ clientSecret, returnURL: `mobile://checkout/${kind}` })
      .catch((error): SheetEnding => ({ kind: 'failed', message: getNetworkErrorMessage(error) }));
  });
  await askFor(payment, ending);
}

const inTurn = (step: () => Promise<unknown>): Promise<unknown> =>
  oneAtATime.run(() =>
    step().catch((error: unknown) =>
      show({ phase: 'failed', message: getNetworkErrorMessage(error) }),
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
  if (['booked', 'failed'].includes(checkoutState.state.phase)) show({ phase: 'form' });
}
