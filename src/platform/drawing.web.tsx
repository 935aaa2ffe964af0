import type { DrawingProps } from './drawing.types';

export const Drawing = ({ width, height, units, shapes }: DrawingProps) => (
  <svg
    width={width}
    height={height}
    viewBox={`0 0 ${units ?? width} ${units ?? height}`}
    aria-hidden
    style={{ display: 'block' }}
  >
    {shapes.map(({ path, fill = 'none', dash, ...line }, i) => (
      <path
        key={i}
        d={path}
        fill={fill}
        strokeDasharray={dash?.join(' ')}
        strokeLinecap="round"
        strokeLinejoin="round"
        {...line}
      />
    ))}
  </svg>
);
