/*
 * Shows the bookings of whoever is signed in, and lets them cancel one after a question. The rows
 * come from useBookings, which also does the cancelling; this screen picks between skeleton,
 * error, empty state and cards, and passes each card a cancel handler only while its row may be
 * cancelled. An error stands above the rows and doesn't replace them.
 */
import { View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useAuth } from '@/core/session/useAuth';
import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { pushOnce } from '@/core/ui/pushOnce';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useNow } from '@/core/ui/useNow';
import { localToday } from '@/trips/facts/tripDates';

import { BookingCard } from './BookingCard';
import { type BookingRow, isCancellable, rowKey } from './bookingRows';
import { checkoutTexts } from '../payment/checkoutTexts';
import { refundText, refundTexts } from '../payment/refundTexts';
import { myBookingsTexts } from './myBookingsTexts';
import { useBookings } from './useBookings';

/** Whoever signs in begins with a list of their own. */
export function BookingsListScreen() {
  const { user, isLoading } = useAuth();
  // Another id mounts a new list, so state such as the busy rows isn't carried over from one
  // account to the next.
  return <Bookings key={user?.id} isSigningIn={isLoading} />;
}

const goBack = () => router.backOr('/profile');

function Bookings({ isSigningIn }: { isSigningIn: boolean }) {
  const t = useTexts(checkoutTexts, myBookingsTexts, refundTexts);
  const locale = useLocale();
  // Read through useNow so that the day moves on while the screen stays open, and the cancel
  // button goes once a booking's first day has passed.
  const today = useNow(localToday);
  const { bookings, problem, isLoading, retry, refresh, isBusy, cancel } = useBookings();
  // Rows kept from an earlier visit are shown at once, so the skeleton is for a wait with nothing
  // to show. Signing in counts as waiting, or the empty state would flash before the account is
  // known.
  const isWaiting = (isSigningIn || isLoading) && !bookings.length;

  // Nothing is cancelled before the second button is pressed. The message names the booking, its
  // reference if there is one, and what comes back of the sum paid, each on its own line.
  const askToCancel = (row: BookingRow) =>
    dialog.ask({
      title: t('my_bookings.cancel_title'),
      message: [
        row.title || t(`my_bookings.${row.kind}`),
        row.reference && t('my_bookings.reference', { reference: row.reference }),
        refundText(
          row.kind,
          row.refundable,
          formatPaid(locale, row.paid.amount, row.paid.currency),
        ),
      ]
        .filter(Boolean)
        .join('\n'),
      buttons: [
        { text: t('my_bookings.keep'), style: 'cancel' },
        {
          text: t('my_bookings.cancel'),
          style: 'destructive',
          // The dialog doesn't wait for the promise, so a failure has to be caught here to be told
          // at all. By then cancelBooking has checked that the booking isn't cancelled after all.
          onPress: () =>
            void cancel(row).catch((error: unknown) =>
              dialog.notice(
                t('my_bookings.title'),
                getNetworkErrorMessage(error, t('my_bookings.cancel_failed')),
              ),
            ),
        },
      ],
    });

  return (
    <Screen title={t('my_bookings.title')} back={goBack} refresh={refresh}>
      <View style={{ gap: space.l }}>
        {problem && <ErrorNotice text={problem} onRetry={retry} />}
        {isWaiting && <SkeletonList picture={false} />}
        {!isWaiting && !problem && !bookings.length && (
          <EmptyState
            icon="receipt"
            title={t('my_bookings.empty')}
            text={t('my_bookings.empty_hint')}
            action={{
              icon: 'search',
              title: t('my_bookings.search'),
              onPress: () => void pushOnce('/search?tab=flights'),
            }}
          />
        )}
        {bookings.map((row) => (
          <BookingCard
            key={rowKey(row)}
            row={row}
            busy={isBusy(row)}
            onCancel={isCancellable(row, today) ? () => askToCancel(row) : undefined}
          />
        ))}
      </View>
    </Screen>
  );
}
