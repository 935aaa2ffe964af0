import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { FadeIn } from '@/core/ui/FadeIn';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAnnounced } from '@/core/ui/useAnnounced';
import { useColors } from '@/core/ui/useColors';

import { checkoutTexts } from './checkoutTexts';
import { PriceRow } from './PriceSummary';

type Props = { title: string; reference: string; total: string };

/** What one has in hand after paying. */
export function BookedTicket({ title, reference, total }: Props) {
  const t = useTexts(checkoutTexts);
  const { colors } = useColors();
  useAnnounced([t('checkout.booked_title'), title].join(' '));
  return (
    <FadeIn>
      <View style={styles.area}>
        <View style={[styles.badge, { backgroundColor: colors.successBackground }]}>
          <Text style={styles.emoji} aria-hidden>
            🎉
          </Text>
        </View>
        <Text size="large" weight="bold" align="center" heading>
          {t('checkout.booked_title')}
        </Text>
        <Card style={styles.ticket}>
          <Text size="title" weight="bold" align="center">
            {title}
          </Text>
          <View style={[styles.rule, { borderColor: colors.inputBorder }]} />
          {!!reference && (
            <View accessible style={styles.reference}>
              <Text size="small" color="textSecondary" align="center">
                {t('checkout.booked_reference')}
              </Text>
              <Text
                selectable
                tinted
                size="large"
                weight="bold"
                align="center"
                style={[
                  styles.code,
                  { backgroundColor: colors.primaryLight, borderColor: colors.primary },
                ]}
              >
                {reference}
              </Text>
            </View>
          )}
          <PriceRow isTotal label={t('checkout.total')} amount={total} />
        </Card>
      </View>
    </FadeIn>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.l, paddingTop: space.xl },
  badge: {
    width: 88,
    height: 88,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
  },
  emoji: { fontSize: 40, lineHeight: 52 },
  ticket: { gap: space.l },
  rule: { borderTopWidth: 1, borderStyle: 'dashed' },
  reference: { gap: space.s },
  code: {
    alignSelf: 'center',
    letterSpacing: 4,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderWidth: 1,
    borderRadius: radius.m,
    overflow: 'hidden',
  },
});
