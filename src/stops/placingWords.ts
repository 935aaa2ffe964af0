import { isolated } from '@/core/texts/isolated';
import type { TextParameters } from '@/core/texts/texts';
import { describeNear, formatCoordinates } from '@/maps/legs/nearness';
import type { DayItinerary, TripStop } from '@/records/trip';
import type { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';

import type { pinViewTexts } from '@/pins/views/pinViewTexts';
import type { placeSheetTexts } from './placeSheetTexts';
import type { Placing } from './placing';

type Key = keyof (typeof placeSheetTexts.rows &
  typeof pinViewTexts.rows &
  typeof ownPlaceTexts.rows);

/** The title of the sheet, and the line under it. */
export function placingWords(
  { stop, at, isWhereItWas, night, mode }: Placing,
  { destinations }: DayItinerary,
  t: (key: Key, parameters?: TextParameters) => string,
): [title: string, line: string | null] {
  const stops = destinations ?? [];
  const nameOf = (one: TripStop | undefined) =>
    (!one?.unnamed && one?.name?.trim()) || t('own_place.unnamed_place');
  if (mode === 'hotel') return [t('place_sheet.tonight_stay'), night?.stop.name?.trim() || null];
  if (stop) {
    const [name, n] = [nameOf(stop), stops.indexOf(stop) + 1];
    const isStay = mode === 'stay';
    if (at && isWhereItWas)
      return [
        t('place_sheet.move_title', { name }),
        isStay ? t('place_sheet.tonight_stay') : t('place_sheet.stop_n', { n }),
      ];
    return [
      t('place_sheet.set_location_title'),
      isStay
        ? t('place_sheet.subtitle_stay', { name })
        : t('place_sheet.subtitle_stop', { name, n }),
    ];
  }
  const title = t('map_pins.title');
  if (mode === 'stay' && night) {
    const { action, stop: bed } = night;
    if (action === 'set_location') return [title, t('place_sheet.replaces_stay')];
    return [
      title,
      action === 'add'
        ? t('place_sheet.adds_stay', { name: nameOf(stops.at(-1)) })
        : t('place_sheet.replaces_named_stay', { name: nameOf(bed) }),
    ];
  }
  // The form of a stop says it below.
  const where = mode === 'pin' && at && [isolated(formatCoordinates(at)), describeNear(at, stops)];
  return [title, where ? where.filter(Boolean).join(' · ') : null];
}
