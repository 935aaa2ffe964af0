import { type ReactNode, useRef, useState } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { lateView } from '@/core/ui/lateView';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';

import { Reveal } from '../travellers/CheckedField';
import { BookedPage } from './BookedPage';
import { checkoutTexts } from './checkoutTexts';
import { paymentSheet } from './paymentSheet';
import { standInSheet } from './standIn/standInSheet';
import type { Checkout } from './useCheckout';

type Props = {
  title: string;
  checkout: Checkout;
  /** The form. What is typed there is kept above this frame: it makes room while one pays. */
  children: ReactNode;
  /** "EUR 103.30" */
  total: string;
  /** What comes back if it is cancelled. */
  refund: string;
  /** What is wrong with the form. */
  problem?: string | null;
  /** The price is being asked for. */
  isWaiting?: boolean;
  onPay: () => void;
};

const StandInSheet = lateView(() =>
  import('./standIn/StandInSheet').then((file) => file.StandInSheet),
);

/** A checkout from its form to the ticket, the same for all that is sold. */
export function CheckoutFrame({ title, checkout, children, ...form }: Props) {
  const t = useTexts(checkoutTexts, commonTexts);
  const { state, isAvailable, isLoading, askAgain } = checkout;
  const scroller = useRef<ScrollView>(null);
  const [reveal] = useState(
    () => (anchor: () => View | null) => void revealAnchorSoon(anchor, () => scroller.current),
  );
  if (isLoading || ['preparing', 'paying', 'booking'].includes(state.phase))
    return (
      <Screen title={title} back scroll={false}>
        <LoadingOverlay message={t(waitingText(isLoading ? 'preparing' : state.phase))} />
        {state.phase === 'paying' && paymentSheet === standInSheet && <StandInSheet />}
      </Screen>
    );
  if (state.phase === 'unsure') {
    const { title: bought, total } = state.payment;
    return (
      <Screen title={title} back>
        <EmptyState
          icon="hourglass"
          title={t('checkout.unsure_title')}
          text={t('checkout.unsure', { title: bought, total })}
          action={{ title: t('checkout.check_now'), onPress: () => void askAgain() }}
        />
      </Screen>
    );
  }
  if (state.phase === 'bookedBefore')
    return (
      <Screen title={title} back>
        <EmptyState
          icon="check"
          title={t('checkout.already_booked')}
          action={{ title: t('my_bookings.title'), onPress: () => router.replace('/bookings') }}
        />
      </Screen>
    );
  if (state.phase === 'booked') {
    const { payment, reference } = state;
    return <BookedPage title={payment.title} total={payment.total} reference={reference} />;
  }
  if (!isAvailable)
    return (
      <Screen title={title} back>
        <EmptyState icon="card" text={t('checkout.unavailable')} />
      </Screen>
    );
  return (
    <Screen
      title={title}
      back
      footer={<PayBar checkout={checkout} {...form} />}
      scroller={(view) => void (scroller.current = view)}
    >
      <Reveal value={reveal}>{children}</Reveal>
    </Screen>
  );
}

const waitingText = (phase: string) =>
  phase === 'paying'
    ? 'checkout.processing'
    : phase === 'booking'
      ? 'checkout.booking'
      : 'checkout.preparing';

/** What went wrong stands beside the button that was pressed: the form is long. */
function PayBar({
  checkout: { state },
  total,
  refund,
  problem,
  isWaiting,
  onPay,
}: Omit<Props, 'title' | 'children'>) {
  const t = useTexts(checkoutTexts, commonTexts);
  const failure =
    state.phase === 'failed' &&
    (state.message
      ? t('common.labelled', { label: t('checkout.failed_title'), text: state.message })
      : t('checkout.failed_title'));
  const message = problem || failure;
  return (
    <View style={styles.bar}>
      {!!message && <ErrorNotice text={message} />}
      <Text size="small" align="center">
        {refund}
      </Text>
      <Button
        wide
        icon="lock"
        title={t('checkout.pay_now', { amount: total })}
        disabled={isWaiting}
        onPress={onPay}
      />
    </View>
  );
}

const styles = StyleSheet.create({ bar: { gap: space.m } });
