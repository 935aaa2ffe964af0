import { isRightToLeft } from '@/platform/language/direction';
import { LineIcon } from '@/platform/drawing/icons';

import { type IconName, iconPaths } from './iconPaths';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

export type { IconName } from './iconPaths';

/** What points along the line of reading turns with it. */
const turns =
  /^(chevron|arrow)-(back|forward)$|^(undo|redo|send|sign-out|list|open|speaker(-off)?)$/;

type Props = {
  name: IconName;
  size?: number;
  color?: ColorName;
  /** Over pictures and in coloured marks, where no role of the theme fits. */
  tint?: string;
  filled?: boolean;
  strokeWidth?: number;
};

export function Icon({
  name,
  size = 24,
  color = 'text',
  tint,
  filled = false,
  strokeWidth = 2,
}: Props) {
  const { colors } = useColors();
  return (
    <LineIcon
      path={iconPaths[name]}
      size={size}
      color={tint ?? colors[color]}
      strokeWidth={strokeWidth}
      filled={filled}
      mirrored={isRightToLeft() && turns.test(name)}
    />
  );
}
