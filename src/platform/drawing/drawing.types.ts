/** One line or area of a drawing. */
export interface Shape {
  /** As an SVG path writes it. */
  path: string;
  fill?: string;
  /** In place of `fill`: its colours from top to bottom, each from which part of the height on. */
  shade?: readonly (readonly [part: number, colour: string])[];
  stroke?: string;
  strokeWidth?: number;
  /** Lengths of dash and gap. */
  dash?: number[];
  opacity?: number;
}

export interface DrawingProps {
  width: number;
  height: number;
  /** Size of the units that the shapes are written in, where they aren't points of the screen. */
  units?: number;
  shapes: Shape[];
}
