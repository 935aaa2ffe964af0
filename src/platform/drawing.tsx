import { Path, Svg } from 'react-native-svg';

import type { DrawingProps } from './drawing.types';

export const Drawing = ({ width, height, units, shapes }: DrawingProps) => (
  <Svg width={width} height={height} viewBox={`0 0 ${units ?? width} ${units ?? height}`}>
    {shapes.map(({ path, fill = 'none', dash, ...line }, i) => (
      <Path
        key={i}
        d={path}
        fill={fill}
        strokeDasharray={dash}
        strokeLinecap="round"
        strokeLinejoin="round"
        {...line}
      />
    ))}
  </Svg>
);
