import { BottomSheet } from '@/core/ui/BottomSheet';
import { useAfterSheet } from '@/core/ui/useAfterSheet';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { StopSummaryList } from '@/place/StopSummaryList';
import { openOwnPlace } from '@/trips/edits/placeSheet';
import { stopIndicesForMarker } from '@/trips/facts/markerStops';

import { PinInSight } from '../../frame/PinInSight';
import { useMarkerSheetHeight } from '../../frame/useMarkerSheetHeight';
import type { DayPage } from '../day.types';

/** The stops of a marker that was pressed, and the way to them in the list. */
export function StopsHere({ map }: { map: ShownMap<DayPage> }) {
  const { selected, onSelect, page, leave, isFull } = map;
  const { day, isMarkerOpen, closeMarker, showStop } = page;
  const maxHeight = useMarkerSheetHeight();
  const afterSheet = useAfterSheet();
  const stops = day.destinations ?? [];
  const indices = selected ? stopIndicesForMarker(selected.indices, selected.stops, stops) : [];
  const isOpen = isMarkerOpen && indices.length > 0;
  const pin = <PinInSight map={map} isOpen={isOpen} />;
  // The map of the page is always there, and its sheet lies over the one that fills the screen.
  if (isFull) return pin;
  return (
    <>
      {pin}
      <BottomSheet
        dimsLightly
        visible={isOpen}
        onClose={() => onSelect(null)}
        label={stops[indices[0]]?.name ?? undefined}
        maxHeight={maxHeight}
      >
        <StopSummaryList
          day={day}
          indices={indices}
          from={{ trip: page.address, offline: page.offline }}
          onDetails={(index) => {
            closeMarker();
            afterSheet(() => {
              if (!openOwnPlace(page, stops[index])) leave(() => showStop(index));
            });
          }}
        />
      </BottomSheet>
    </>
  );
}
