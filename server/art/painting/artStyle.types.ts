import type { Colour } from '../../invented/pictures/canvas';

/** How a style paints the same ground. Measures are pixels of a picture of the usual size. */
export interface ArtStyle {
  /** At the shore and far out. */
  water: [Colour, Colour];
  /** Where the far colour is reached. */
  deepAt: number;
  /** Two tones that drift into each other. */
  land: [Colour, Colour];
  green: Colour;
  built: Colour;
  street: Colour;
  /** How strongly streets show, from 0 to 1. */
  streets: number;
  /** The outline of the shore. */
  ink: { colour: Colour; width: number; strength: number };
  /** How far a hand strays. */
  shake: number;
  /** Lines in the water that follow the shore. */
  ripples?: { colour: Colour; gap: number; count: number; strength: number };
  /** Pigment that lies thicker here and thinner there, and gathers at the edges. */
  wash?: { clouds: number; edges: number };
  /** Roughness of the ground that it is painted on. */
  grain: number;
  /** Strokes of a pencil, a stitch or a brush across everything. */
  strokes?: { gap: number; slope: number; strength: number };
  /** Land that stands out, lit from the upper left. */
  relief?: { rise: number; light: number; shadow: number; shadowColour: Colour };
  /** Light around streets and shores. */
  glow?: { colour: Colour; shore: Colour; reach: number; strength: number };
  /** Points of light or sugar strewn over land, water or both. */
  specks?: {
    colours: Colour[];
    size: number;
    /** Height to width. */
    round: number;
    gap: number;
    on: 'land' | 'water' | 'all';
  };
  /** Mountains in mist, and the painter's seal. */
  peaks?: { ink: Colour; seal: Colour };
  /** A compass rose on open water. */
  compass?: { dark: Colour; light: Colour };
  /** Threads around the land, or icing. */
  seam?: { colour: Colour; inset: number; width: number; dash: number };
  /** The side of one square, where it is painted in squares. */
  squares?: number;
  /** Darker or lighter towards the edges of the picture. */
  rim?: { colour: Colour; strength: number };
  route: { colour: Colour; casing: Colour; width: number; dash: number };
  stop: { fill: Colour; ring: Colour };
  /** The small pictures of places: how far they take on the style's tones, from 0 to 1. */
  picture: { dark: Colour; light: Colour; toned: number };
  letters: { colour: Colour; halo: Colour };
}
