/*
 * Draws the tipping card under a translated menu: a title with the country, two facts side by side
 * and the guidance below them. The values come ready-made in the TippingInfo; only the labels and
 * the word for necessary are looked up here. Those follow the language of the translation where
 * the app knows it, and the app's own otherwise.
 */
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import type { TippingInfo } from '@/translate/kept/pictureResult.types';
import { LanguageText } from '@/translate/lines/LanguageText';

import { useLabels } from './useLabels';

/**
 * The satisfies clause makes the type check demand a colour for each value of necessary, so a new
 * value can't be added without one. It also refuses names that are no ColorName.
 */
const INKS = {
  yes: 'errorText',
  no: 'priceLowest',
  appreciated: 'warningText',
} as const satisfies Record<TippingInfo['necessary'], ColorName>;

type Props = { info: TippingInfo; language: string };

/** How people tip where the traveller is. */
export function TippingCard({ info, language }: Props) {
  const { colors } = useColors();
  const t = useLabels(language);
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        <Icon name="bulb" size={20} color="primary" />
        <Text heading weight="medium" color="primary" style={styles.title}>
          {`${t('picture_translate.tipping_info')} — ${info.country}`}
        </Text>
      </View>
      <View style={styles.facts}>
        <Fact
          label={t('picture_translate.tipping_necessary')}
          value={t(`picture_translate.tipping_${info.necessary}`)}
          color={INKS[info.necessary]}
        />
        <View style={[styles.rule, { backgroundColor: colors.separator }]} />
        <Fact label={t('picture_translate.tipping_suggested')} value={info.percentage} />
      </View>
      <LanguageText language={language} size="small" color="textSecondary">
        {info.guidance}
      </LanguageText>
    </Card>
  );
}

/**
 * Being accessible as a whole, label and value are read out together by a screen reader instead of
 * as two loose texts. The suggested share passes no color and leaves it to Text.
 */
const Fact = ({ label, value, color }: { label: string; value: string; color?: ColorName }) => (
  <View accessible style={styles.fact}>
    <Text size="caption" color="textSecondary" align="center">
      {label}
    </Text>
    <Text weight="bold" color={color} align="center">
      {value}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
  facts: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  fact: { flex: 1, gap: 2 },
  rule: { width: 1, height: 28 },
});
