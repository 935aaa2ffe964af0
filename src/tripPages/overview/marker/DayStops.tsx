import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { SkeletonList } from '@/core/ui/Skeleton';
import { StopSummaryList } from '@/place/StopSummaryList';
import type { DayItinerary } from '@/records/trip';

import { useMarkerSheetHeight } from '../../frame/useMarkerSheetHeight';
import type { Overview } from '../overview.types';
import { markerTexts } from './markerTexts';
import { useSheetDay } from './useSheetDay';

/** What stands above the stops in the sheet. */
const HEAD = 170;

interface Props {
  page: Overview;
  day: DayItinerary;
  onDetails: (index: number) => void;
}

export function DayStops({ page, day: known, onDetails }: Props) {
  const t = useTexts(markerTexts);
  const { day, failed, retry } = useSheetDay(page, known);
  // The sheet doesn't jump when the stops arrive.
  const minHeight = Math.max(200, useMarkerSheetHeight() - HEAD);
  const stops = day?.destinations ?? [];
  return (
    <View style={{ minHeight }}>
      {day && stops.length > 0 && (
        <StopSummaryList
          day={day}
          from={{ trip: { id: page.trip.id, type: page.tripType }, offline: page.offline }}
          onDetails={onDetails}
        />
      )}
      {day && !stops.length && <EmptyState icon="sun" text={t('marker_stop_sheet.no_stops')} />}
      {!day && (
        <View style={{ marginTop: space.l }}>
          {failed ? (
            <ErrorNotice text={t('marker_stop_sheet.load_failed')} onRetry={retry} />
          ) : (
            <SkeletonList rows={3} picture={false} />
          )}
        </View>
      )}
    </View>
  );
}
