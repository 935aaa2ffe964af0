import { useId } from 'react';

import type { DrawingProps } from './drawing.types';

export function Drawing({ width, height, units, shapes }: DrawingProps) {
  // Names in a browser's drawing hold for the whole page.
  const name = useId();
  return (
    <svg
      width={width}
      height={height}
      viewBox={`0 0 ${units ?? width} ${units ?? height}`}
      aria-hidden
      style={{ display: 'block' }}
    >
      {shapes.map(
        ({ shade }, i) =>
          shade && (
            <linearGradient key={i} id={`${name}${i}`} x1="0" y1="0" x2="0" y2="1">
              {shade.map(([part, colour]) => (
                <stop key={part} offset={part} stopColor={colour} />
              ))}
            </linearGradient>
          ),
      )}
      {shapes.map(({ path, fill = 'none', shade, dash, ...line }, i) => (
        <path
          key={i}
          d={path}
          fill={shade ? `url(#${name}${i})` : fill}
          strokeDasharray={dash?.join(' ')}
          strokeLinecap="round"
          strokeLinejoin="round"
          {...line}
        />
      ))}
    </svg>
  );
}
