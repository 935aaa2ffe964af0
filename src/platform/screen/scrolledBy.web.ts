import type { LayoutRectangle, NativeScrollEvent } from 'react-native';

import { isRightToLeft } from '../language/direction';

/** A browser counts from where reading begins, downwards where that is on the right. */
export const scrolledBy = ({ contentOffset }: NativeScrollEvent): number =>
  Math.abs(contentOffset.x);

export const offsetTo = ({ x, width }: LayoutRectangle, row: { room: number; content: number }) =>
  isRightToLeft() ? x + width - row.content : x;
