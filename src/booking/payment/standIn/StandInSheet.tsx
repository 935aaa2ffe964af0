import { useEffect, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { formatPaid } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import type { IconName } from '@/core/ui/Icon';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { askedAmount, type AskedAmount, charge, standInAsks } from './standInSheet';
import { standInTexts } from './standInTexts';

const CARDS = {
  works: 'card',
  declined: 'error',
  asks: 'phone',
  cancelled: 'undo',
} satisfies Record<string, IconName>;
type CardName = keyof typeof CARDS;

/** The sheet of `standInSheet`: four cards, with which everything can happen that happens to real ones. */
export function StandInSheet() {
  const t = useTexts(standInTexts);
  const { asked } = useStore(standInAsks);
  // Whoever leaves the screen closes the sheet with it.
  useEffect(() => () => standInAsks.state.asked?.end({ kind: 'canceled' }), []);
  return (
    <BottomSheet
      visible={!!asked}
      title={t('stand_in_sheet.title')}
      onClose={() => asked?.end({ kind: 'canceled' })}
    >
      {asked && <Cards key={asked.secret} {...asked} />}
    </BottomSheet>
  );
}

function Cards({ secret, end }: NonNullable<typeof standInAsks.state.asked>) {
  const t = useTexts(standInTexts);
  const locale = useLocale();
  const [payment, setPayment] = useState<AskedAmount | null>(null);
  const [busy, setBusy] = useState<CardName | null>(null);
  const [failure, setFailure] = useState<string | null>(null);
  const [isAsked, setAsked] = useState(false);
  useEffect(() => {
    askedAmount(secret).then(setPayment, (error) => setFailure(getNetworkErrorMessage(error)));
  }, [secret]);

  async function payWith(card: CardName) {
    setFailure(null);
    if (card === 'declined') return setFailure(t('stand_in_sheet.was_declined'));
    if (card === 'asks' && !isAsked) return setAsked(true);
    setBusy(card);
    await charge(secret).then(
      () => end({ kind: card === 'cancelled' ? 'canceled' : 'completed' }),
      (error) => setFailure(getNetworkErrorMessage(error)),
    );
    setBusy(null);
  }

  return (
    <View style={styles.area}>
      <View>
        {payment ? (
          <Text size="large" weight="bold">
            {formatPaid(locale, payment.amount, payment.currency)}
          </Text>
        ) : (
          <ActivityIndicator style={styles.waiting} />
        )}
        <Text size="small" color="textSecondary">
          {t('stand_in_sheet.hint')}
        </Text>
      </View>
      {failure && <ErrorNotice text={failure} />}
      {isAsked ? (
        <>
          <Text weight="medium">{t('stand_in_sheet.bank_asks')}</Text>
          <Button
            wide
            busy={!!busy}
            title={t('stand_in_sheet.approve')}
            onPress={() => void payWith('asks')}
          />
          <Button
            wide
            kind="secondary"
            title={t('stand_in_sheet.refuse')}
            onPress={() => {
              setAsked(false);
              void payWith('declined');
            }}
          />
        </>
      ) : (
        <RowGroup>
          {(Object.keys(CARDS) as CardName[]).map((card) => (
            <Row
              key={card}
              icon={CARDS[card]}
              title={t(`stand_in_sheet.${card}`)}
              busy={busy === card}
              disabled={!!busy}
              onPress={() => void payWith(card)}
            />
          ))}
        </RowGroup>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.l, paddingBottom: space.m },
  waiting: { alignSelf: 'flex-start', height: 32 },
});
