import { useTexts } from '@/core/texts/useTexts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import { MapPeek } from '@/tripPages/frame/MapPeek';
import { photoOf } from '@/trips/facts/dayPhotos';
import { stopKindOf } from '@/trips/words/stopKind';
import { stopKindTexts } from '@/trips/words/stopKindTexts';

import type { DayPage } from '../day.types';

/** The stops of the chosen marker, and the way to them in the list. */
export function StopPeek({ map: { selected, page, leave } }: { map: ShownMap<DayPage> }) {
  const t = useTexts(stopKindTexts);
  const peeks = (selected?.indices ?? []).flatMap((index) => {
    const stop = page.day.destinations?.[index];
    if (!stop) return [];
    const lead = t(stopKindOf(stop).text);
    const onOpen = () => leave(() => page.showStop(index));
    return { key: index, lead, name: stop.name ?? '', photo: photoOf(stop), onOpen };
  });
  return <MapPeek peeks={peeks} icon="chevron-down" />;
}
