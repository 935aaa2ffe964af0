import type { TripSummaryDayPick } from '../records/tripSummary';

/** All measures are units of a poster that is 360 wide. Nothing on it is mirrored. */
export interface Poster {
  width: number;
  height: number;
  /** The one that is as wide as the poster lies behind everything else, the others on the shapes. */
  background?: { url: string; y: number; height: number } | null;
  /** Room for a map that isn't painted yet. */
  mapRoom?: { y: number; height: number } | null;
  pictures: PosterPicture[];
  shapes: PosterShape[];
  /** On the pictures. */
  marks: PosterShape[];
  lines: PosterLine[];
  areas: PosterArea[];
}

export interface PosterPicture {
  url: string;
  x: number;
  y: number;
  width: number;
  height: number;
  radius: number;
}

export interface PosterShape {
  /** Of M, L, C and Z with plain coordinates, so that it can be scaled. */
  path: string;
  fill?: string;
  stroke?: string;
  strokeWidth?: number;
  dash?: number[];
}

/** One line of words. */
export interface PosterLine {
  text: string;
  /** Where `align` says: the left end, the middle or the right end. */
  x: number;
  /** The middle of its height. */
  y: number;
  size: number;
  align: 'left' | 'center' | 'right';
  colour: string;
  isBold?: boolean;
  isItalic?: boolean;
  isStruck?: boolean;
  /** As its text is read, whose lines may begin with words of another direction. */
  isRightToLeft?: boolean;
  /** What tests and tools find it by. */
  id?: string;
}

export type PosterPress =
  | { kind: 'title' | 'reasons' | 'tips' | 'knowledge' }
  | { kind: 'day'; day: number; parts: string[] }
  | { kind: 'experiences'; section: number }
  | { kind: 'pick' | 'star'; pick: TripSummaryDayPick }
  | { kind: 'stop'; day: number | null; name: string; kept: boolean; isCorner?: boolean };

/** Something to press in the preview. Later ones lie above earlier ones. */
export interface PosterArea {
  id: string;
  x: number;
  y: number;
  width: number;
  height: number;
  /** What a screen reader says. */
  label: string;
  press: PosterPress;
}
