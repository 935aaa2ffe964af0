import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { AtSeaBadge } from '@/itinerary/RouteBadge';
import type { DayItinerary } from '@/records/trip';
import { isAtSeaDay, type SeaPorts } from '@/trips/facts/daysAtSea';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { formatDay } from '@/trips/words/formatDay';

import type { Overview } from '../overview.types';
import { DayStops } from './DayStops';
import { markerTexts } from './markerTexts';

interface Props {
  page: Overview;
  day: DayItinerary;
  number: number;
  /** Given for a day at sea, as far as they are known. */
  ports: SeaPorts | null;
  onOpenDay: Overview['openDay'];
}

/** One day of a marker: what it is, the way to it, and its stops. */
export function DayHere({ page, day, number, ports, onOpenDay }: Props) {
  const t = useTexts(markerTexts, atSeaTexts, commonTexts);
  const locale = useLocale();
  const isAtSea = !!ports || isAtSeaDay(day);
  const count = Number(day.stops_count ?? day.destinations?.length);
  const label = [formatDay(locale, number), count > 0 && t('common.stops_count', { count })];
  return (
    <View>
      <View style={styles.head}>
        <View style={styles.words}>
          <Text size="small" weight="bold" color="primary">
            {isAtSea ? t('at_sea.day_label', { number }) : label.filter(Boolean).join(' · ')}
          </Text>
          {!!day.name && (
            <Text heading weight="bold" numberOfLines={2}>
              {day.name}
            </Text>
          )}
        </View>
        <Button
          kind="secondary"
          small
          title={t('marker_stop_sheet.open_day')}
          onPress={() => onOpenDay(day)}
        />
      </View>
      {isAtSea ? (
        <SeaNote ports={ports} />
      ) : (
        <DayStops page={page} day={day} onDetails={(index) => onOpenDay(day, index)} />
      )}
    </View>
  );
}

function SeaNote({ ports }: { ports: SeaPorts | null }) {
  const t = useTexts(atSeaTexts);
  const { from, to } = ports ?? {};
  return (
    <View style={styles.sea}>
      <AtSeaBadge size={40} />
      <Text weight="bold">{t('at_sea.sheet_title')}</Text>
      <Text size="small" color="textSecondary" align="center">
        {from && to ? t('at_sea.sheet_body_between', { from, to }) : t('at_sea.sheet_body')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, gap: 2 },
  sea: { alignItems: 'center', gap: space.s, paddingVertical: space.xl },
});
