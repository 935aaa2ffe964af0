import { BottomSheet } from '@/core/ui/BottomSheet';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import type { DayItinerary } from '@/records/trip';
import { atSeaForMarker, daysForMarker } from '@/trips/facts/markerStops';
import { allDaysOf } from '@/trips/facts/tripDays';
import { getMapRouteForTrip } from '@/trips/facts/tripRoute';

import { PinInSight } from '../../frame/PinInSight';
import { useMarkerSheetHeight } from '../../frame/useMarkerSheetHeight';
import type { Overview } from '../overview.types';
import { MarkerDays } from './MarkerDays';

/** What a marker of the trip's map stands for: its days, and the stops of each. */
export function DaysHere({ map }: { map: ShownMap<Overview> }) {
  const { selected, onSelect, page, leave, isFull } = map;
  const maxHeight = useMarkerSheetHeight();
  const afterSheet = useAfterSheet();
  const { indices, stops } = selected ?? { indices: [], stops: [] };
  const days = allDaysOf(page.trip);
  const here = daysForMarker(indices, stops, days);
  const close = () => onSelect(null);
  const openDay = (day: DayItinerary, stopIndex?: number) => {
    close();
    afterSheet(() => leave(() => page.openDay(day, stopIndex)));
  };
  const pin = <PinInSight map={map} isOpen={here.length > 0} />;
  // The map of the page is always there, and its sheet lies over the one that fills the screen.
  if (isFull) return pin;
  return (
    <>
      {pin}
      <BottomSheet
        dimsLightly
        visible={here.length > 0}
        onClose={close}
        label={stops[0]?.name ?? here[0]?.name ?? undefined}
        maxHeight={maxHeight}
      >
        <MarkerDays
          page={page}
          days={here}
          placeName={stops[0]?.name}
          seaDay={atSeaForMarker(stops, days, getMapRouteForTrip(page.trip))}
          onOpenDay={openDay}
        />
      </BottomSheet>
    </>
  );
}
