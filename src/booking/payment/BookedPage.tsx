import { useFocusEffect } from 'expo-router';
import { CommonActions, NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';

import { isFromTrip, withoutSellers } from './afterPurchase';
import { BookedTicket } from './BookedTicket';
import { checkoutTexts } from './checkoutTexts';
import { purchases } from './purchases';

type Props = { title: string; reference: string; total: string };

const openBookings = () => router.replace('/bookings');

/** The ticket, and the ways on: to the trip it was bought for, and to the booking. */
export function BookedPage(ticket: Props) {
  const t = useTexts(checkoutTexts);
  const screen = use(NavigationContext);
  const [isForTrip, setForTrip] = useState(false);
  useEffect(() => purchases.add(), []);
  useFocusEffect(() => {
    if (!screen) return;
    const screens = withoutSellers(screen.getState());
    setForTrip(isFromTrip(screens));
    // The phone's own way back doesn't lead to "Book Now" either.
    if (screens.routes.length < screen.getState().routes.length)
      screen.dispatch(CommonActions.reset(screens));
  });
  return (
    <Screen
      footer={
        <View style={styles.ways}>
          <Button
            wide
            title={t('checkout.done')}
            onPress={isForTrip ? () => router.back() : openBookings}
          />
          {isForTrip && (
            <Button wide kind="quiet" title={t('my_bookings.title')} onPress={openBookings} />
          )}
        </View>
      }
    >
      <BookedTicket {...ticket} />
    </Screen>
  );
}

const styles = StyleSheet.create({ ways: { gap: space.s } });
