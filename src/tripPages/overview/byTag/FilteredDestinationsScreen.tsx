import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Screen } from '@/core/ui/Screen';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { router } from '@/core/ui/router';
import { StopCard } from '@/place/card/StopCard';
import type { TripAddress } from '@/records/tripAddress';
import { getTagDisplay } from '@/trips/tags/focusTags';

import { byTagTexts } from './byTagTexts';
import { tagPath } from './tagPath';
import { useFilteredDestinations } from './useFilteredDestinations';

interface Props {
  /** Which trip and tag; others need another `key`. */
  address: TripAddress;
  tag: string;
}

/** Where a trip goes for the sake of one of its tags. */
export function FilteredDestinationsScreen({ address, tag }: Props) {
  const t = useTexts(byTagTexts);
  const locale = useLocale();
  const { stops, otherTags, tripName, online, error, refresh, retry } = useFilteredDestinations(
    address,
    tag,
  );

  const go = (other: string) => {
    const path = tagPath(address, other);
    if (path) router.replace(path);
  };
  return (
    <Screen
      title={tripName || t('filtered_destinations.destinations_title')}
      back
      refresh={refresh}
    >
      <View style={styles.page}>
        <View>
          <Text heading size="large" weight="bold" maxFontSizeMultiplier={1.3}>
            {getTagDisplay(tag, locale)}
          </Text>
          {!!stops?.length && (
            <Text size="small" color="textSecondary">
              {t('filtered_destinations.results', { count: stops.length })}
            </Text>
          )}
        </View>
        {otherTags.length > 0 && (
          <View style={styles.others}>
            <Text size="small" weight="bold" color="textSecondary">
              {t('filtered_destinations.other_tags')}
            </Text>
            <View style={styles.tags}>
              {otherTags.map((other) => (
                <Chip key={other} title={getTagDisplay(other, locale)} onPress={() => go(other)} />
              ))}
            </View>
          </View>
        )}
        {!stops && !error && <SkeletonList />}
        {!stops && !!error && (
          <ErrorNotice
            text={getNetworkErrorMessage(error, t('filtered_destinations.failed'))}
            onRetry={retry}
          />
        )}
        {stops?.map((stop, index) => (
          <View key={stop.trip_day_destination_id ?? index} style={styles.stop}>
            {!!stop.day_name && stop.day_name !== stops[index - 1]?.day_name && (
              <Text heading size="small" weight="bold" color="textSecondary">
                {stop.day_name}
              </Text>
            )}
            <StopCard stop={stop} trip={address} offline={!online} />
          </View>
        ))}
        {stops?.length === 0 && (
          <EmptyState
            icon="tag"
            title={t('filtered_destinations.no_results_title')}
            text={t('filtered_destinations.no_results_text')}
          />
        )}
      </View>
    </Screen>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.l },
  tags: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  others: { gap: space.s },
  stop: { gap: space.s },
});
