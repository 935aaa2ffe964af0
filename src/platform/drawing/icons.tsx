import { Path, Svg } from 'react-native-svg';

import type { LineIconProps } from './icons.types';

export function LineIcon({ path, size, color, strokeWidth, filled, mirrored }: LineIconProps) {
  return (
    <Svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      fill="none"
      style={mirrored && { transform: [{ scaleX: -1 }] }}
    >
      <Path
        d={path}
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill={filled ? color : 'none'}
      />
    </Svg>
  );
}
