import type { AvatarStyle } from '../../../src/records/artStyles';
import type { Colour } from '../../invented/pictures/canvas';

/** How a style paints a photo. Measures are pixels of a picture of the usual size. */
export interface PortraitStyle {
  /** Behind the traveller, from the middle outwards. */
  backdrop: [Colour, Colour];
  /** How broad the brush is; 0 keeps the photo. */
  brush: number;
  /** How many tones there are from dark to light; 0: all. */
  levels: number;
  /** Colours from dark to light that take the photo's place, and how far they do. */
  tones?: { colours: Colour[]; share: number };
  /** 1 is as in the photo. */
  colourful: number;
  ink?: { colour: Colour; strength: number };
  /** A pencil that goes over the dark parts more often. */
  hatching?: { colour: Colour; gap: number; strength: number };
  /** Modelled, and lit from the upper left. */
  relief?: number;
  /** Dots as in a printed comic. */
  dots?: number;
  /** Makes the middle of the face larger. */
  bulge?: number;
  grain: number;
}

export const PORTRAIT_PAINTS: Record<AvatarStyle, PortraitStyle> = {
  original: { backdrop: ['#f3efe8', '#e4ddd2'], brush: 0, levels: 0, colourful: 1, grain: 0 },
  hand_drawn: {
    backdrop: ['#fbf6e9', '#f3e9d0'],
    brush: 3,
    levels: 0,
    colourful: 1.25,
    grain: 14,
    tones: { colours: ['#6a5a52', '#fbf6e9'], share: 0.35 },
    ink: { colour: '#4a3b34', strength: 0.7 },
    hatching: { colour: '#fffaf0', gap: 5, strength: 0.42 },
  },
  anime: {
    backdrop: ['#bfeaff', '#5fb2ee'],
    brush: 6,
    levels: 6,
    colourful: 1.6,
    grain: 0,
    ink: { colour: '#3a2748', strength: 0.85 },
  },
  futuristic: {
    backdrop: ['#e39a55', '#7a3a1e'],
    brush: 3,
    levels: 0,
    colourful: 1,
    grain: 8,
    tones: { colours: ['#0d2a33', '#1f7f80', '#f0a35c', '#fff0cf'], share: 0.85 },
    ink: { colour: '#6ffbea', strength: 0.35 },
  },
  art_school: {
    backdrop: ['#efe9dc', '#ddd4c2'],
    brush: 2,
    levels: 0,
    colourful: 0,
    grain: 18,
    tones: { colours: ['#2a2725', '#8d867c', '#f2ecdf'], share: 1 },
    ink: { colour: '#1c1a19', strength: 0.8 },
    hatching: { colour: '#2a2725', gap: 6, strength: 0.6 },
  },
  plushie: {
    backdrop: ['#ffe9d2', '#f6c7b0'],
    brush: 9,
    levels: 7,
    colourful: 1.2,
    grain: 26,
    tones: { colours: ['#9a5f55', '#ffd9c0', '#fff6ea'], share: 0.3 },
    relief: 0.5,
  },
  steampunk: {
    backdrop: ['#8f5a2a', '#2a180c'],
    brush: 4,
    levels: 0,
    colourful: 1,
    grain: 12,
    tones: { colours: ['#1c1009', '#7a4a22', '#d39a4c', '#ffe9bd'], share: 0.9 },
    ink: { colour: '#1c1009', strength: 0.6 },
    relief: 0.5,
  },
  gothic_clay: {
    backdrop: ['#5c5070', '#1d172a'],
    brush: 8,
    levels: 0,
    colourful: 0.4,
    grain: 7,
    tones: { colours: ['#2a2238', '#8b7f96', '#efe2ea'], share: 0.75 },
    relief: 1.1,
  },
  chinese_landscape: {
    backdrop: ['#f6f1e4', '#e2dccb'],
    brush: 7,
    levels: 5,
    colourful: 0,
    grain: 9,
    tones: { colours: ['#1e2022', '#77786f', '#d8d4c6', '#f6f1e4'], share: 1 },
    ink: { colour: '#141516', strength: 0.7 },
  },
  demon_hunter: {
    backdrop: ['#ff5fc4', '#3a1a8c'],
    brush: 5,
    levels: 7,
    colourful: 1.5,
    grain: 0,
    tones: { colours: ['#1d0b4a', '#7a2ee0', '#ff6fc8', '#fff1d8'], share: 0.7 },
    ink: { colour: '#14062e', strength: 0.8 },
  },
  caricature_trend: {
    backdrop: ['#ffe14d', '#ff9f2e'],
    brush: 5,
    levels: 5,
    colourful: 1.7,
    grain: 0,
    ink: { colour: '#1d1420', strength: 1 },
    dots: 9,
    bulge: 0.38,
  },
  crayon: {
    backdrop: ['#fffdf4', '#dff0f7'],
    brush: 8,
    levels: 6,
    colourful: 1.8,
    grain: 30,
    ink: { colour: '#3d4a8a', strength: 0.7 },
    hatching: { colour: '#fffdf4', gap: 9, strength: 0.6 },
  },
  sugar_cookie: {
    backdrop: ['#ffe4ec', '#bfe8f0'],
    brush: 9,
    levels: 5,
    colourful: 1.3,
    grain: 3,
    tones: { colours: ['#a0526a', '#ffc2d2', '#fff8f0'], share: 0.45 },
    ink: { colour: '#ffffff', strength: 1 },
    relief: 0.35,
  },
  '3d_glam_doll': {
    backdrop: ['#ffc9e6', '#f06fb4'],
    brush: 7,
    levels: 0,
    colourful: 1.5,
    grain: 0,
    tones: { colours: ['#6a2350', '#ff9fc4', '#fff3ea'], share: 0.3 },
    relief: 0.7,
    bulge: 0.14,
  },
};
