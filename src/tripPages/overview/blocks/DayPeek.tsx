import { useLocale } from '@/core/texts/useTexts';
import type { SelectedMarker } from '@/maps/view/mapCard.types';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import type { DayItinerary } from '@/records/trip';
import { MapPeek } from '@/tripPages/frame/MapPeek';
import { photosOfDay } from '@/trips/facts/dayPhotos';
import { dayNumberOf } from '@/trips/facts/tripDays';
import { dayOfPoint } from '@/trips/facts/tripRoute';
import { formatDay } from '@/trips/words/formatDay';

import type { Overview } from '../overview.types';

/** The days that a marker stands for: their stops say it, else their place on the way. */
const daysOf = ({ stops, indices }: SelectedMarker, days: DayItinerary[]): DayItinerary[] => [
  ...new Set(stops.flatMap((stop, i) => dayOfPoint(stop, indices[i], days) ?? [])),
];

/** The days of the chosen marker, and the way to them. */
export function DayPeek({ map: { selected, page, leave } }: { map: ShownMap<Overview> }) {
  const locale = useLocale();
  const days = page.trip.day_itineraries ?? [];
  const peeks = (selected ? daysOf(selected, days) : []).map((day) => ({
    key: day.id,
    lead: formatDay(locale, dayNumberOf(day, days) ?? 1),
    name: day.name ?? '',
    photo: photosOfDay(day, 1)[0],
    onOpen: () => leave(() => page.openDay(day)),
  }));
  return <MapPeek peeks={peeks} icon="chevron-forward" />;
}
