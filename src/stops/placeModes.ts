import type { ComponentType } from 'react';

import type { PlaceModeKey } from '@/trips/edits/placeSheet';
import { rowIdsOf } from '@/trips/facts/dayStay';

import { PinModeForm } from '@/pins/views/PinModeForm';
import { HotelForm } from './HotelForm';
import { PlaceForm } from './PlaceForm';
import type { ModeProps, Placing } from './placing';

interface PlaceMode {
  key: PlaceModeKey;
  when: (placing: Placing) => boolean;
  /** Others who may edit the day change where one sleeps, and no more. */
  forOwner?: true;
  View: ComponentType<ModeProps>;
}

/** What a traveller can make of a place. Stops and stays share a form, which keeps what was typed. */
export const placeModes: PlaceMode[] = [
  { key: 'pin', when: ({ at }) => !!at, forOwner: true, View: PinModeForm },
  { key: 'stop', when: () => true, forOwner: true, View: PlaceForm },
  { key: 'stay', when: ({ night }) => !!night, View: PlaceForm },
  { key: 'hotel', when: ({ night }) => !!night && !!rowIdsOf(night.stop).length, View: HotelForm },
];
