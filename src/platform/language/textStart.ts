import { isRightToLeft } from './direction';

/** Where lines begin. On the phone "left" turns with the layout, and numbers alone would not. */
export const textStart = 'left' as const;

/** Where the lines of a text begin that is read in its own direction, whatever the layout's. */
export const ownTextStart = (isRtl: boolean): 'left' | 'right' =>
  isRtl === isRightToLeft() ? 'left' : 'right';
