import { useState } from 'react';

import { lateView } from '@/core/ui/lateView';
import { usePlaceSheet } from '@/trips/edits/placeSheet';

import type { DayPage } from '../day.types';

const PlaceSheets = lateView<{ page: DayPage }>(() =>
  import('@/stops/PlaceSheets').then((file) => file.PlaceSheets),
);

/** The sheets in which places are added, moved and looked at. Their code comes with the first one. */
export function DayPlaces({ page }: { page: DayPage }) {
  const isOpen = usePlaceSheet(page.day.id) !== null;
  const [isNeeded, setNeeded] = useState(isOpen);
  if (isOpen && !isNeeded) setNeeded(true);
  return isNeeded && <PlaceSheets page={page} />;
}
