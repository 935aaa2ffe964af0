import { useState } from 'react';

import type { DayCardPage } from '@/trips/cardPage.types';
import type { PlaceAction, PlaceWriteResult, ShownDay } from '@/trips/edits/placeEdit.types';

import { changePlaces } from './changePlaces';

/** Changes the places of a day, one at a time. */
export function usePlaceEdits({ day, trip, tripType, offline }: DayCardPage) {
  const [saving, setSaving] = useState(false);

  /** Answers whether it has worked. */
  async function change(
    action: PlaceAction,
    write: (shown: ShownDay) => Promise<PlaceWriteResult | void>,
    failure?: string,
  ): Promise<boolean> {
    if (saving || !trip) return false;
    setSaving(true);
    const shown = { trip: { id: trip.id, type: tripType }, day, offline };
    const isDone = await changePlaces(shown, { action, write, failure });
    setSaving(false);
    return isDone;
  }
  return { saving, change };
}
