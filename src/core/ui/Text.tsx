import { Text as SystemText, type TextProps as SystemTextProps } from 'react-native';

import { textStart } from '@/platform/textStart';

import { lineHeight, textSize } from './scale';
import type { ColorName } from './themeColors';
import { useThemeColor } from './useColors';

const weights = { regular: '400', medium: '600', bold: '700' } as const;

export type TextProps = SystemTextProps & {
  size?: keyof typeof textSize;
  weight?: keyof typeof weights;
  color?: ColorName;
  align?: typeof textStart | 'center';
  /** Read out as a heading, so that people can jump from one to the next. */
  heading?: boolean;
  lightColor?: string;
  darkColor?: string;
};

export function Text({
  size = 'body',
  weight = 'regular',
  color = 'text',
  align = textStart,
  heading,
  lightColor,
  darkColor,
  style,
  ...rest
}: TextProps) {
  const ink = useThemeColor({ light: lightColor, dark: darkColor }, color);
  return (
    <SystemText
      accessibilityRole={heading ? 'header' : undefined}
      style={[
        {
          color: ink,
          fontSize: textSize[size],
          lineHeight: lineHeight[size],
          fontWeight: weights[weight],
          textAlign: align,
        },
        style,
      ]}
      {...rest}
    />
  );
}
