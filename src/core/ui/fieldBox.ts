import type { ViewStyle } from 'react-native';

import { radius, space } from './scale';

/** The box of everything in a form that holds a value. */
export const fieldBox = {
  flexDirection: 'row',
  alignItems: 'center',
  gap: space.s,
  minHeight: 52,
  paddingHorizontal: space.l,
  borderWidth: 1,
  borderRadius: radius.m + 2,
} satisfies ViewStyle;
