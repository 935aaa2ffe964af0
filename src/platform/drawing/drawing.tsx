import { Defs, LinearGradient, Path, Stop, Svg } from 'react-native-svg';

import type { DrawingProps } from './drawing.types';

export const Drawing = ({ width, height, units, shapes }: DrawingProps) => (
  <Svg width={width} height={height} viewBox={`0 0 ${units ?? width} ${units ?? height}`}>
    <Defs>
      {shapes.map(
        ({ shade }, i) =>
          shade && (
            <LinearGradient key={i} id={`shade${i}`} x1="0" y1="0" x2="0" y2="1">
              {shade.map(([part, colour]) => (
                <Stop key={part} offset={part} stopColor={colour} />
              ))}
            </LinearGradient>
          ),
      )}
    </Defs>
    {shapes.map(({ path, fill = 'none', shade, dash, ...line }, i) => (
      <Path
        key={i}
        d={path}
        fill={shade ? `url(#shade${i})` : fill}
        strokeDasharray={dash}
        strokeLinecap="round"
        strokeLinejoin="round"
        {...line}
      />
    ))}
  </Svg>
);
