import { RefreshControl } from 'react-native';

import type { RefreshGestureProps } from './refreshGesture.types';

/** Pulling the top of a list down. */
export const RefreshGesture = ({
  color,
  background,
  label: _label,
  ...rest
}: RefreshGestureProps) => (
  <RefreshControl
    colors={[color]}
    tintColor={color}
    progressBackgroundColor={background}
    {...rest}
  />
);
