import type { ComponentType } from 'react';

import type { Position } from '@/trips/facts/position';

import { PinModeForm } from './PinModeForm';
import type { pinViewTexts } from './pinViewTexts';
import type { DayMapPinControls } from './useDayMapPinControls';

export interface ModeProps {
  at: Position;
  controls: DayMapPinControls;
  onClose: () => void;
}

export interface PlaceMode {
  key: string;
  title: keyof typeof pinViewTexts.rows;
  View: ComponentType<ModeProps>;
}

/** What a traveller can make of a pressed place. With a second row, the sheet lets them choose. */
export const placeModes: PlaceMode[] = [
  { key: 'pin', title: 'place_sheet.mode_pin', View: PinModeForm },
];
