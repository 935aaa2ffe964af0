import { useWindowDimensions } from 'react-native';

import { Text, type TextProps } from '@/core/ui/Text';

import { panelLook } from './panelLook';

/** At a wheel, words may grow with the phone's setting, but never hide the map. */
const MOST_GROWTH = 1.3;

export function PanelText({
  quiet = false,
  numberOfLines = 0,
  ...text
}: TextProps & { quiet?: boolean }) {
  const ink = quiet ? panelLook.quiet : panelLook.text;
  const growth = Math.min(MOST_GROWTH, Math.max(1, useWindowDimensions().fontScale));
  // As many words as usual stay in sight. What has one line shares it with a button.
  const lines = numberOfLines > 1 ? Math.ceil(numberOfLines * growth) : numberOfLines;
  return (
    <Text
      lightColor={ink}
      darkColor={ink}
      maxFontSizeMultiplier={MOST_GROWTH}
      numberOfLines={lines || undefined}
      {...text}
    />
  );
}
