import { Text, type TextProps } from '@/core/ui/Text';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

import { useTick } from './useTick';

const DOTS = 3;
const DOT_MS = 400;
/** As wide as a full stop, so that the line keeps its width. */
const GAP = '\u2008';

/** The text before a closing ellipsis, or null when the line has none. */
export function beforeEllipsis(line: string): string | null {
  return /^([^]*?)\s?(?:…|\.\.\.)\s*$/.exec(line)?.[1] ?? null;
}

type Props = Omit<TextProps, 'children'> & { line: string; working?: boolean };

/** A status line. The dots of one that ends in an ellipsis move while the work goes on. */
export function NuviLine({ line, working = true, ...rest }: Props) {
  const moving = !useReduceMotion() && working;
  const start = beforeEllipsis(line);
  const count = 1 + (useTick(DOT_MS, moving && start !== null) % DOTS);
  const dots = '.'.repeat(count) + GAP.repeat(DOTS - count);
  return (
    <Text accessibilityLabel={line} aria-live="polite" maxFontSizeMultiplier={1.5} {...rest}>
      {moving && start !== null ? start + dots : line}
    </Text>
  );
}
