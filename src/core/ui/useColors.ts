import { useColorScheme as useSystemScheme } from 'react-native';

import { type ColorName, themeColors } from './themeColors';

/** What the phone is set to, or null when it says nothing of use. */
export function useColorScheme(): 'light' | 'dark' | null {
  const scheme = useSystemScheme();
  return scheme === 'light' || scheme === 'dark' ? scheme : null;
}

export function useColors() {
  const colorScheme = useColorScheme() ?? 'light';
  return { colors: themeColors[colorScheme], isDarkMode: colorScheme === 'dark', colorScheme };
}

/** A colour of the theme, or the caller's own for the scheme that is on. */
export function useThemeColor(own: { light?: string; dark?: string }, name: ColorName): string {
  const { colors, colorScheme } = useColors();
  return own[colorScheme] || colors[name];
}
