import { StyleSheet, View } from 'react-native';

import { useShown } from '@/core/client/useShown';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import type { AgencyDepartureInfo } from '@/records/trip';
import { dayAndTime } from '@/trips/words/timeOfDay';

import { cardTexts } from './cardTexts';
import { recentNews } from './recentNews';

/** What has changed lately, and what the guide wrote to everybody. */
export function News({ info, agency }: { info: AgencyDepartureInfo; agency: string }) {
  const t = useTexts(cardTexts);
  const locale = useLocale();
  const { colors } = useColors();
  useShown(info.messages);
  const { update, message } = recentNews(info, clock.now());
  const days = daysOf(update?.days);
  const kept = daysOf(update?.kept_days);
  return (
    <>
      {update && (
        <Banner
          icon="refresh"
          title={t('agency_departure.updated_title', days)}
          text={[
            t('agency_departure.updated_body', { agency }),
            kept.count > 0 && t('agency_departure.updated_kept', kept),
          ]
            .filter(Boolean)
            .join(' ')}
        />
      )}
      {message && (
        <View style={[styles.message, { backgroundColor: colors.backgroundTertiary }]}>
          <Text tinted size="caption" color="textSecondary">
            {`${agency} · ${dayAndTime(locale, message.sent_at)}`}
          </Text>
          <Text tinted>{message.body}</Text>
        </View>
      )}
    </>
  );
}

const daysOf = (days?: number[] | null) => ({
  days: days?.join(', ') ?? '',
  count: days?.length ?? 0,
});

const styles = StyleSheet.create({
  message: { gap: space.xs, padding: space.m, borderRadius: radius.l },
});
