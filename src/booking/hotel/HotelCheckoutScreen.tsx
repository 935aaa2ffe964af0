import { StyleSheet, View } from 'react-native';

import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';

import { CheckoutFrame } from '../payment/CheckoutFrame';
import { refundText, refundTexts } from '../payment/refundTexts';
import { PersonCard } from '../travellers/PersonCard';
import { travellerTexts } from '../travellers/travellerTexts';
import { faultOf, guestFrom } from './guests';
import { type HotelCheckoutAddress, refundableOf } from './hotelCheckoutRoute';
import { hotelCheckoutTexts } from './hotelCheckoutTexts';
import { StaySummary } from './StaySummary';
import { useHotelCheckout } from './useHotelCheckout';

type Props = { address: HotelCheckoutAddress };

/** The form begins with the name of whoever is signed in, which a reload finds out a moment later. */
export function HotelCheckoutScreen({ address }: Props) {
  const { user } = useAuth();
  return <HotelCheckout key={user?.id} address={address} />;
}

function HotelCheckout({ address }: Props) {
  const t = useTexts(hotelCheckoutTexts, travellerTexts, refundTexts);
  const { checkout, total, problem, pay, ...form } = useHotelCheckout(address);
  const { guests, savedPassengers, presses, first, change, remove, add } = form;
  return (
    <CheckoutFrame
      title={t('hotel_checkout.title')}
      checkout={checkout}
      total={total}
      refund={refundText('hotel', refundableOf(address), total)}
      problem={problem}
      onPay={pay}
    >
      <View style={styles.form}>
        <StaySummary address={address} currency={form.currency} />
        {guests.map((guest, i) => (
          <PersonCard
            key={i}
            title={t('hotel_checkout.guest_n', { n: i + 1 })}
            person={guest}
            saved={savedPassengers}
            errorOf={(field) => {
              const fault = presses > 0 && faultOf(guest, field);
              return fault ? t(fault) : null;
            }}
            wantedOf={(field) => (first?.position === i && first.field === field ? presses : 0)}
            onChange={(part) => change(guest, { ...guest, ...part })}
            onChoose={(saved) => change(guest, guestFrom(guest, saved))}
            onRemove={remove ? () => remove(guest) : undefined}
          />
        ))}
        {add && (
          <Button
            wide
            kind="secondary"
            icon="user-add"
            title={t('hotel_checkout.add_guest')}
            onPress={add}
          />
        )}
      </View>
    </CheckoutFrame>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
