import { RefreshControl } from 'react-native';

import type { RefreshGestureProps } from './refreshGesture.types';

/** Pulling the top of a list down. */
export const RefreshGesture = ({
  color,
  background,
  label: _label,
  offset,
  ...rest
}: RefreshGestureProps) => (
  <RefreshControl
    colors={[color]}
    tintColor={color}
    progressBackgroundColor={background}
    progressViewOffset={offset}
    {...rest}
  />
);
