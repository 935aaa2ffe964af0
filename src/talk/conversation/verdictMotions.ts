import type { CommandVerdict } from './verdictGlyphs';

/** Values by their milliseconds, in order, and straight from one to the next. */
export type Track = Readonly<Record<number, number>>;
type Move = 'translateX' | 'translateY' | 'scale' | 'scaleX' | 'scaleY' | 'rotate' | 'rotateY';

export interface Motion {
  opacity?: Track;
  /** In this order. Degrees and points. */
  moves?: readonly (readonly [Move, Track])[];
}

export interface Particle extends Motion {
  kind: 'star' | 'paper' | 'ring' | 'dust';
  colour: string;
}

/** The longest of all entries. */
export const ENTRY_MS = 1400;

/** Of the whole disc. */
export const ENTRIES: Record<CommandVerdict, Motion> = {
  /** Whirls in, and settles a little too far at first. */
  done: {
    opacity: { 0: 0, 148: 1 },
    moves: [
      ['rotateY', { 0: -540, 295: -66, 590: 18, 820: 0 }],
      ['scale', { 0: 0.3, 295: 1, 590: 1.12, 820: 1 }],
    ],
  },
  completed: {
    moves: [['scale', { 0: 0, 231: 1.24, 420: 1 }]],
  },
  /** Falls, lands squashed and bounces. */
  failed: {
    opacity: { 0: 0, 58: 1 },
    moves: [
      ['scaleX', { 0: 2.6, 261: 0.86, 360: 1.07, 464: 0.98, 580: 1 }],
      ['scaleY', { 0: 2.6, 261: 0.76, 360: 1.04, 464: 0.98, 580: 1 }],
      ['rotate', { 0: -20, 261: 3, 360: -1, 580: 0 }],
    ],
  },
};

/** Of the sign on the disc: a nod, a pulse, a shake. */
export const BEATS: Record<CommandVerdict, Motion> = {
  done: {
    moves: [['rotate', { 620: 0, 780: -16, 908: 5, 1020: 0 }]],
  },
  completed: {
    moves: [['scale', { 300: 1, 444: 1.14, 620: 1 }]],
  },
  failed: {
    moves: [
      ['translateX', { 260: 0, 339: -3, 427: 3, 515: -2, 603: 1.5, 700: 0 }],
      ['rotate', { 260: 0, 339: -6, 427: 6, 515: -3, 603: 2, 700: 0 }],
    ],
  },
};

const FLIGHTS = [
  [-18, -14],
  [18, -16],
  [20, 9],
  [-16, 12],
];

const sparkles = FLIGHTS.map(([x, y], k): Particle => {
  const start = 496 + 60 * k;
  const [there, gone] = [start + 280, start + 700];
  return {
    kind: 'star',
    colour: '#ffc531',
    opacity: { [start]: 0, [there]: 1, [gone]: 0 },
    moves: [
      ['translateX', { [start]: 0, [there]: x }],
      ['translateY', { [start]: 0, [there]: y }],
      ['scale', { [start]: 0, [there]: 1.1, [gone]: 0 }],
      ['rotate', { [start]: 0, [gone]: 90 }],
    ],
  };
});

const PAPERS = ['#ffc531', '#22c55e', '#4da3ff', '#ff6fae', '#a78bfa'];

/** All around but below the badge, where the words are. */
const confetti = Array.from({ length: 12 }, (_, i): Particle => {
  const start = 180 + 18 * (i % 4);
  const end = start + 760;
  const way = 20 + 6 * (i % 3);
  const direction = -150 + (i * 300) / 11;
  return {
    kind: 'paper',
    colour: PAPERS[i % PAPERS.length],
    opacity: { [start - 1]: 0, [start]: 1, [start + 532]: 1, [end]: 0 },
    moves: [
      ['rotate', { 0: direction, [end]: direction }],
      ['translateY', { [start]: 0, [start + 300]: -0.75 * way, [end]: -way }],
      ['rotate', { [start]: 0, [end]: i % 2 ? 260 : -220 }],
    ],
  };
});

const impact = (size: number): Particle[] => [
  {
    kind: 'ring',
    colour: '#e5484d',
    opacity: { 181: 0, 182: 0.8, 802: 0 },
    moves: [['scale', { 182: 0.85, 432: 1.7, 802: 2.1 }]],
  },
  ...[-16, -10, 10, 16].map((x): Particle => ({
    kind: 'dust',
    colour: '#9ca3af',
    opacity: { 233: 0, 234: 0.8, 754: 0 },
    moves: [
      ['translateX', { 234: 0, 754: x }],
      ['translateY', { 234: size / 2, 754: size / 2 + 4 }],
      ['scale', { 234: 1, 754: 0.4 }],
    ],
  })),
];

/** What flies about a badge of this size. */
export const particlesOf = (verdict: CommandVerdict, size: number): readonly Particle[] =>
  verdict === 'done' ? sparkles : verdict === 'completed' ? confetti : impact(size);
