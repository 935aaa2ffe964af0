import { View, type ViewProps } from 'react-native';

import { isRightToLeft } from '@/platform/language/direction';

/** The browser form reads the direction of styles from `dir`. */
const towards = (dir: 'ltr' | 'rtl') => ({ dir }) as ViewProps;

/** Photos and charts are never mirrored: `start` is their left side in every language. */
export const PhysicalLayout = ({ style, ...rest }: ViewProps) => (
  <View {...rest} {...towards('ltr')} style={[{ direction: 'ltr' }, style]} />
);

/** Words in a physical layout, in the app's own direction again. */
export function WordsLayout({ style, ...rest }: ViewProps) {
  const direction = isRightToLeft() ? 'rtl' : 'ltr';
  return <View {...rest} {...towards(direction)} style={[{ direction }, style]} />;
}
