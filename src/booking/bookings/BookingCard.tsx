/*
 * Draws one booking as a card: kind and status on top, then title, facts, flights, reference and
 * money, and a cancel button last. Whether a booking can be cancelled is settled by the caller,
 * who passes onCancel or leaves it out; a press just calls back. Parts with nothing to tell are
 * left out, not shown empty.
 */
import { StyleSheet, View } from 'react-native';

import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Badge } from '@/core/ui/Badge';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatRooms } from '@/offers/fields/formatRooms';
import { refundKey } from '@/offers/hotels/roomFacts';
import { roomTexts } from '@/offers/hotels/roomTexts';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { PriceRow } from '../payment/PriceSummary';
import { BookedFlights } from './BookedFlights';
import type { BookingRow } from './bookingRows';
import { myBookingsTexts } from './myBookingsTexts';

/**
 * busy reaches the cancel button alone, so it changes nothing on a card without onCancel.
 */
type Props = { row: BookingRow; busy: boolean; onCancel?: () => void };

export function BookingCard({ row, busy, onCancel }: Props) {
  const t = useTexts(myBookingsTexts, roomTexts);
  // A cancelled booking has no terms to tell any more; its refund row speaks instead. The row
  // keeps null for "not said", while refundKey is given undefined for it.
  const terms =
    row.status !== 'cancelled' && refundKey({ refundable: row.refundable ?? undefined });
  const locale = useLocale();
  // The badge takes a status that is neither cancelled nor paid for booked, which holds as long as
  // mergeBookings lets just these three through. "paid" is money taken without a booking yet, so
  // it reads as pending.
  const { kind, status, reference, paid, refund } = row;
  // An unknown title is an empty string, so this needs || where ?? would keep the blank. The
  // cancel button is named after it too.
  const title = row.title || t(`my_bookings.${kind}`);
  const { room, board, party } = row.stay ?? {};
  // What is falsy falls out before the lines are joined, so no blank line is left. A stay without
  // dates gives "1 room · 2 adults, 1 kid" and below it "Double room · Breakfast"; without a board
  // the second line is just "Double room".
  const facts = [
    // Each flight has its own.
    !row.ways.length && formatPlanDates({ from_date: row.from, to_date: row.to }, locale),
    party && formatRooms(locale, party),
    [room, board].filter(Boolean).join(' · '),
  ].filter(Boolean);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Icon name={kind === 'flight' ? 'plane' : 'hotel'} size={18} color="textSecondary" />
        <Text size="small" weight="medium" color="textSecondary" style={styles.grow}>
          {t(`my_bookings.${kind}`)}
        </Text>
        {status === 'cancelled' ? (
          <Badge text={t('my_bookings.status_cancelled')} />
        ) : status === 'paid' ? (
          <Badge kind="warning" text={t('my_bookings.status_pending')} />
        ) : (
          <Badge kind="success" text={t('my_bookings.status_booked')} />
        )}
      </View>
      <View>
        <Text heading size="title" weight="bold">
          {title}
        </Text>
        {!!facts.length && <Text color="textSecondary">{facts.join('\n')}</Text>}
      </View>
      <BookedFlights ways={row.ways} />
      {!!reference && (
        <Text selectable weight="medium">
          {t('my_bookings.reference', { reference })}
        </Text>
      )}
      <View style={styles.money}>
        <PriceRow
          label={t('my_bookings.paid')}
          amount={formatPaid(locale, paid.amount, paid.currency)}
        />
        {terms && (
          <Text size="small" color={row.refundable ? 'textSecondary' : 'warningText'}>
            {t(terms)}
          </Text>
        )}
        {refund && (
          <PriceRow
            label={t('my_bookings.refund')}
            amount={formatPaid(locale, refund.amount, refund.currency)}
          />
        )}
      </View>
      {onCancel && (
        <Button
          small
          kind="end"
          title={t('my_bookings.cancel')}
          about={title}
          busy={busy}
          onPress={onCancel}
        />
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  grow: { flex: 1 },
  money: { gap: space.xs },
});
