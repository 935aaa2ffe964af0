import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Stars } from '@/offers/hotels/Stars';
import type { AgencyReview } from '@/records/agency';

import { profileTexts } from './profileTexts';

/** What somebody says who went along, and the agency's answer. */
export function AgencyReviewCard({ review, agency }: { review: AgencyReview; agency: string }) {
  const t = useTexts(profileTexts);
  const { colors } = useColors();
  const { name, rating, departure_name, body, reply } = review;
  return (
    <Card style={styles.card}>
      <View style={styles.head}>
        {!!name && <Text weight="medium">{name}</Text>}
        <Stars rating={rating} outOfFive />
      </View>
      <Text size="small" color="textSecondary">
        {[departure_name, t('agency_market.profile.went')].filter(Boolean).join(' · ')}
      </Text>
      {!!body && <Text>{body}</Text>}
      {!!reply && (
        <View style={[styles.reply, { backgroundColor: colors.backgroundTertiary }]}>
          <Text tinted size="small">
            {t('agency_market.profile.reply', { agency, reply })}
          </Text>
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.s },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: space.s },
  reply: { padding: space.m, borderRadius: radius.m },
});
