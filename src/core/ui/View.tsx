/*
 * Wraps the system View with a themed background. The caller's `style` comes later in the array,
 * so a background given there wins.
 */
import { View as SystemView, type ViewProps } from 'react-native';

import { useThemeColor } from './useColors';

type Props = ViewProps & { lightColor?: string; darkColor?: string };

/** A container on the screen's own background. */
export function View({ lightColor, darkColor, style, ...rest }: Props) {
  const backgroundColor = useThemeColor({ light: lightColor, dark: darkColor }, 'background');
  return <SystemView style={[{ backgroundColor }, style]} {...rest} />;
}
