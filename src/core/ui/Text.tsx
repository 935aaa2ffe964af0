import { Children, type ReactNode } from 'react';
import { PixelRatio, Text as SystemText, type TextProps as SystemTextProps } from 'react-native';

import { textStart } from '@/platform/language/textStart';

import { inReadingOrder } from './readingOrder';
import { lineHeight, textSize } from './scale';
import { type ColorName, darkInksOnTint } from './themeColors';
import { useThemeColor } from './useColors';
import { wholeWords } from './wholeWords';

const weights = { regular: '400', medium: '600', bold: '700' } as const;

export type TextProps = SystemTextProps & {
  size?: keyof typeof textSize;
  weight?: keyof typeof weights;
  color?: ColorName;
  align?: typeof textStart | 'center';
  /** Read out as a heading, so that people can jump from one to the next. */
  heading?: boolean;
  /** Stands on a ground of its own, such as `primaryLight` or `backgroundTertiary`. */
  tinted?: boolean;
  lightColor?: string;
  darkColor?: string;
};

/** Null for parts with a look of their own, which are texts themselves. */
function plainText(children: ReactNode): string | null {
  const parts = Children.toArray(children);
  return parts.every((part) => typeof part !== 'object') ? parts.join('') : null;
}

/** Where a line may end: after a blank or a hyphen, and anywhere in Chinese, Japanese and Thai. */
const BREAK = /[ \n-]|[\u0e00-\u0eff\u3040-\u9fff]/;

export function Text({
  size = 'body',
  weight = 'regular',
  color = 'text',
  align = textStart,
  heading,
  tinted = false,
  lightColor,
  darkColor,
  numberOfLines,
  style,
  children,
  ...rest
}: TextProps) {
  const dark = darkColor || (tinted ? darkInksOnTint[color] : undefined);
  const ink = useThemeColor({ light: lightColor, dark }, color);
  // Where text may grow, as many words as usual stay in sight, and each of them whole.
  const isFixed = !!rest.maxFontSizeMultiplier || rest.allowFontScaling === false;
  const text = plainText(children);
  const isOneWord = numberOfLines === 1 && text !== null && !BREAK.test(text.trim());
  const fontScale = PixelRatio.getFontScale();
  const growth = isFixed || isOneWord ? 1 : Math.max(1, fontScale);
  return (
    <SystemText
      numberOfLines={numberOfLines && Math.ceil(numberOfLines * growth)}
      // Else a large word that has no room on its line ends there at any letter, without a hyphen.
      android_hyphenationFrequency={fontScale > 1 ? 'normal' : 'none'}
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
    >
      {/* What a text begins with may come from anywhere. An address that is copied with signs that
          nobody sees leads nowhere. */}
      {text === null ? children : inReadingOrder(rest.selectable ? text : wholeWords(text))}
    </SystemText>
  );
}
