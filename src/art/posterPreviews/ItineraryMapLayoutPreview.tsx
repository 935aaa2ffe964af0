import { useLocale } from '@/core/texts/useTexts';
import { itineraryMapPoster, type ItineraryMapContent } from '@/posters/itineraryMapPoster';
import type { Position } from '@/trips/facts/position';

import { onAreas, type AreaTap } from './areaTap';
import type { PosterRoom } from './posterSize';
import { PosterView } from './PosterView';

type Props = Omit<ItineraryMapContent, 'language' | 'isPrinted'> &
  PosterRoom & { way?: readonly Position[]; onAreaTap?: AreaTap };

export function ItineraryMapLayoutPreview({ maxWidth, fitBox, way, onAreaTap, ...content }: Props) {
  const language = useLocale();
  return (
    <PosterView
      testID="itinerary-map-preview"
      poster={itineraryMapPoster({ ...content, language })}
      maxWidth={maxWidth}
      fitBox={fitBox}
      way={way}
      onPress={onAreas(onAreaTap)}
    />
  );
}
