import { StyleSheet, View } from 'react-native';

import { formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import type { Agency } from '@/records/agency';

import { agencyTexts } from '../../client/agencyTexts';
import { profileTexts } from './profileTexts';

const LOGO = 72;

/** Who the agency is, what travellers think of it, and how fast it answers. */
export function AgencyHead({ agency }: { agency: Agency }) {
  const t = useTexts(agencyTexts, profileTexts);
  const locale = useLocale();
  const { colors } = useColors();
  const { name, logo_url, rating, reviews_count: count, reply_hours: hours } = agency;
  const stars = formatNumber(locale, rating, 1);
  return (
    <View style={styles.head}>
      {logo_url ? (
        <Picture uri={logo_url} alt="" style={styles.logo} />
      ) : (
        <View style={[styles.logo, { backgroundColor: colors.primaryLight }]}>
          <Text tinted size="hero" weight="bold" color="primary" aria-hidden>
            {[...name][0]}
          </Text>
        </View>
      )}
      <View style={styles.words}>
        <Text size="title" weight="bold">
          {name}
        </Text>
        <Text size="small" color="textSecondary">
          {count > 0
            ? t('agency_market.rating', { rating: stars, count })
            : t('agency_market.profile.no_reviews')}
        </Text>
        {!!hours && (
          <Text size="small" color="textSecondary">
            {t('agency_market.reply_hours', { count: hours })}
          </Text>
        )}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  logo: {
    width: LOGO,
    height: LOGO,
    borderRadius: radius.l,
    overflow: 'hidden',
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
});
