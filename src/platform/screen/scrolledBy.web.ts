import type { NativeScrollEvent } from 'react-native';

/** A browser counts from where reading begins, downwards where that is on the right. */
export const scrolledBy = ({ contentOffset }: NativeScrollEvent): number =>
  Math.abs(contentOffset.x);
