import { radius } from '@/core/ui/scale';

/** Of a map in a column, in points. */
export const MAP_HEIGHT = 300;
export const MAP_CORNER = radius.l + 4;
