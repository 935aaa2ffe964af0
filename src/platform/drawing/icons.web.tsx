// A browser draws these itself; the drawing library would cost every visitor its download.
import type { LineIconProps } from './icons.types';

export function LineIcon({ path, size, color, strokeWidth, filled, mirrored }: LineIconProps) {
  return (
    <svg
      width={size}
      height={size}
      viewBox="0 0 24 24"
      aria-hidden
      style={{ flexShrink: 0, display: 'block', transform: mirrored ? 'scaleX(-1)' : undefined }}
    >
      <path
        d={path}
        stroke={color}
        strokeWidth={strokeWidth}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill={filled ? color : 'none'}
      />
    </svg>
  );
}
