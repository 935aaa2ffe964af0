import { useLocale } from '@/core/texts/useTexts';
import { detailsTablePoster, type DetailsTableContent } from '@/posters/detailsTablePoster';
import type { PosterPress } from '@/posters/poster.types';
import type { TripSummaryDayPick } from '@/records/tripSummary';

import { onAreas, type AreaTap } from './areaTap';
import type { PosterRoom } from './posterSize';
import { PosterView } from './PosterView';

type Props = Omit<DetailsTableContent, 'language' | 'isPrinted' | 'canToggle'> &
  PosterRoom & {
    onAreaTap?: AreaTap;
    onPickEdit?: (pick: TripSummaryDayPick) => void;
    /** Gets the pick as it is to be. */
    onPickToggle?: (pick: TripSummaryDayPick) => void;
    /** Whose recommendation is being changed. */
    loadingPickId?: number | null;
    /** With it, stops can be taken off the poster. */
    onStopToggle?: (stop: { day_index: number; name: string; kept: boolean }) => void;
  };

export function DetailsTableLayoutPreview({
  maxWidth,
  fitBox,
  onAreaTap,
  onPickEdit,
  onPickToggle,
  loadingPickId = null,
  onStopToggle,
  ...content
}: Props) {
  const language = useLocale();
  const poster = detailsTablePoster({ ...content, language, canToggle: !!onStopToggle });

  function press(pressed: PosterPress): void {
    if (pressed.kind === 'pick') return onPickEdit?.(pressed.pick);
    if (pressed.kind === 'star') {
      const { pick } = pressed;
      return onPickToggle?.({ ...pick, creator_recommended: !pick.creator_recommended });
    }
    if (pressed.kind !== 'stop') return onAreas(onAreaTap)(pressed);
    const { day, name, kept } = pressed;
    if (day !== null) onStopToggle?.({ day_index: day, name, kept });
  }

  return (
    <PosterView
      testID="details-table-preview"
      poster={poster}
      maxWidth={maxWidth}
      fitBox={fitBox}
      isBusy={(area) =>
        area.kind === 'star' &&
        loadingPickId !== null &&
        area.pick.trip_day_destination_id === loadingPickId
      }
      onPress={press}
    />
  );
}
