import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { space } from '@/core/ui/scale';
import { formatPlanDates } from '@/trips/words/formatCompactDateRange';

import { CheckoutFrame } from '../payment/CheckoutFrame';
import { PriceSummary } from '../payment/PriceSummary';
import { refundText, refundTexts } from '../payment/refundTexts';
import type { FlightCheckoutAddress } from './flightCheckoutRoute';
import { flightCheckoutTexts } from './flightCheckoutTexts';
import { readFlightNumbers } from './requote';
import { canRemove, MAX_CHECKOUT_TRAVELERS } from './travellers';
import { TravellerFields } from './TravellerFields';
import { useFlightCheckout } from './useFlightCheckout';

type Props = { address: FlightCheckoutAddress };

/** The form begins with the name of whoever is signed in, which a reload finds out a moment later. */
export function FlightCheckoutScreen({ address }: Props) {
  const { user } = useAuth();
  return <FlightCheckout key={user?.id} address={address} />;
}

function FlightCheckout({ address }: Props) {
  const t = useTexts(flightCheckoutTexts, refundTexts);
  const locale = useLocale();
  const { checkout, offer, total, travellers, childAges, isQuoting, search, ...form } =
    useFlightCheckout(address);
  const isOneWay = String(search?.one_way) === 'true';
  const days = { from_date: search?.start_date, to_date: isOneWay ? null : search?.end_date };
  return (
    <CheckoutFrame
      title={t('flight_checkout.title')}
      checkout={checkout}
      total={total}
      refund={refundText('flight', null, total)}
      problem={form.problem}
      isWaiting={isQuoting}
      onPay={form.pay}
    >
      <View style={styles.form}>
        <PriceSummary
          title={address.route ?? ''}
          subtitle={[
            formatPlanDates(days, locale),
            readFlightNumbers(address.flightNumbers).join(' • '),
          ]
            .filter(Boolean)
            .join('\n')}
          fareLabel={t('flight_checkout.fare')}
          amount={offer.amount}
          currency={offer.currency}
          waiting={
            isQuoting && (
              <LoadingOverlay position="inline" message={t('flight_checkout.requoting')} />
            )
          }
        />
        {travellers.map((traveller, i) => (
          <TravellerFields
            key={i}
            traveller={traveller}
            position={i + 1}
            childAge={childAges[i]}
            saved={form.savedPassengers}
            presses={form.presses}
            wanted={form.first?.position === i ? form.first.field : null}
            isWaiting={isQuoting}
            onChange={(next) => form.change(traveller, next)}
            onRemove={search && canRemove(childAges, i) ? () => form.remove(i) : undefined}
          />
        ))}
        {search && travellers.length < MAX_CHECKOUT_TRAVELERS && (
          <Button
            wide
            kind="secondary"
            icon="user-add"
            title={t('flight_checkout.add_traveler')}
            disabled={isQuoting}
            onPress={form.add}
          />
        )}
      </View>
    </CheckoutFrame>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
