import { Text, type TextProps } from '@/core/ui/Text';

import { panelLook } from './panelLook';

/** At a wheel, words may grow with the phone's setting, but never hide the map. */
const MOST_GROWTH = 1.3;

export function PanelText({ quiet = false, ...text }: TextProps & { quiet?: boolean }) {
  const ink = quiet ? panelLook.quiet : panelLook.text;
  return <Text lightColor={ink} darkColor={ink} maxFontSizeMultiplier={MOST_GROWTH} {...text} />;
}
