/*
 * Builds the drawings of the assistant at work as lists of shapes on a square of 100 units. Each
 * frame joins the shared body, a face and the prop of its activity, and the props take as
 * parameters what changes between frames. `nuviLoops` adds the order and pace in which
 * `NuviWorkPicture` plays them.
 */
import { circle } from '@/core/ui/circle';
import { BLUE, body, CORAL, face, hands, INK, PAPER } from '@/core/ui/nuviFigure';
import type { Shape } from '@/platform/drawing/drawing.types';

import type { NuviActivity } from './activity';

/** The assistant at work. */
const map = (travelled: string, at: [number, number]): Shape[] => [
  { path: 'M12 63L37 58V89L12 94Z', fill: '#bfe6c8' },
  { path: 'M37 58L63 63V94L37 89Z', fill: '#e9f6d8' },
  { path: 'M63 63L88 58V89L63 94Z', fill: '#a9dcf5' },
  {
    path: 'M18 84C24 70 34 84 42 76S58 82 64 74S76 70 81 66',
    stroke: '#8aa39a',
    strokeWidth: 2,
    dash: [1, 4],
  },
  { path: travelled, stroke: CORAL, strokeWidth: 2.8 },
  { path: circle(...at, 4), fill: CORAL },
  { path: circle(...at, 1.5), fill: PAPER },
  hands([11, 77], [89, 73]),
];

/**
 * Takes the heights of the two hands. Here y grows downwards, so 84 is a hand lifted from 88.
 */
const laptop = (left: number, right: number): Shape[] => [
  { path: 'M25 60H75Q79 60 79 64V89H21V64Q21 60 25 60Z', fill: '#d9e2ec' },
  { path: 'M25 60H75Q79 60 79 64V66H21V64Q21 60 25 60Z', fill: '#eef3f8' },
  { path: 'M50 68L52.4 73.6L58 76L52.4 78.4L50 84L47.6 78.4L42 76L47.6 73.6Z', fill: CORAL },
  { path: 'M13 89H87Q86 95 80 95H20Q14 95 13 89Z', fill: '#b3c2d1' },
  hands([17, left], [83, right]),
];

function notebook(lines: number, pencil: [number, number]): Shape[] {
  // Each piece begins with its own `M`, so the joined pieces stay separate strokes.
  const written = ['M31 70H45', 'M31 77H47', 'M31 84H43'].slice(0, lines).join('');
  const [x, y] = pencil;
  return [
    { path: 'M22 62Q36 57 50 62Q64 57 78 62V92Q64 87 50 92Q36 87 22 92Z', fill: PAPER },
    {
      path: 'M22 62Q36 57 50 62Q64 57 78 62V92Q64 87 50 92Q36 87 22 92ZM50 62V92',
      stroke: '#c9b68f',
      strokeWidth: 2,
    },
    { path: 'M57 69H71M57 76H69M57 83H71', stroke: '#d5dde6', strokeWidth: 2.4 },
    { path: written, stroke: BLUE, strokeWidth: 2.6 },
    {
      path: `M${x} ${y}L${x + 3} ${y - 7}L${x + 15} ${y - 19}L${x + 20} ${y - 14}L${x + 8} ${y - 2}Z`,
      fill: '#ffc44d',
    },
    { path: `M${x} ${y}L${x + 1.6} ${y - 4}L${x + 4.4} ${y - 1.4}Z`, fill: INK },
    hands([20, 79], [x + 13, y - 7]),
  ];
}

/**
 * Frame 0 is also the picture at rest, whatever the sequence says.
 */
interface Loop {
  frames: Shape[][];
  /** The order in which the frames are shown, and for how long each. */
  sequence: number[];
  /**
   * Per step, not per round: the laptop's four steps of 190 take 760 milliseconds.
   */
  ms: number;
}

/**
 * The `Record` type keeps a new activity from compiling until it has a loop here.
 */
export const nuviLoops: Record<NuviActivity, Loop> = {
  laptop: {
    sequence: [0, 1, 0, 2],
    ms: 190,
    frames: [
      [...body, ...face(0, 3), ...laptop(88, 84)],
      [...body, ...face(0, 3), ...laptop(84, 88)],
      [...body, ...face(1, 3), ...laptop(88, 88)],
    ],
  },
  map: {
    sequence: [0, 1, 0, 2],
    ms: 520,
    frames: [
      [...body, ...face(-3, 3), ...map('M18 84C24 70 34 84 42 76', [42, 76])],
      [
        ...body,
        ...face(4, 3),
        ...map('M18 84C24 70 34 84 42 76S58 82 64 74S76 70 81 66', [81, 66]),
      ],
      [...body, ...face(0, 2, true), ...map('M18 84C24 70 34 84 42 76S58 82 64 74', [64, 74])],
    ],
  },
  notebook: {
    sequence: [0, 1, 2],
    ms: 380,
    frames: [
      [...body, ...face(-2, 4), ...notebook(1, [46, 70])],
      [...body, ...face(-2, 4), ...notebook(2, [48, 77])],
      [...body, ...face(-1, 4), ...notebook(3, [44, 84])],
    ],
  },
};
