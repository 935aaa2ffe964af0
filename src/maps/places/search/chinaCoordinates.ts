/*
 * Converts between WGS-84 and GCJ-02 and reads the positions that Amap writes as text. The forward
 * shift is a formula; the way back has none here and is found by running the forward one
 * repeatedly and correcting the guess. Outside a fixed rectangle both directions return the place
 * as it is.
 */
import type { Position } from '@/trips/facts/position';

/**
 * Maps of China shift every place by some hundred metres (GCJ-02). The app works with the world's own
 * positions (WGS-84), so what a Chinese service answers is shifted back first.
 */
const AXIS = 6378245;
const ECCENTRICITY = 0.006693421622965943;
const CORRECTIONS = 3;

/**
 * The edges themselves are outside: latitude 53.55 is not shifted.
 */
const isShifted = ({ latitude, longitude }: Position): boolean =>
  longitude > 73.66 && longitude < 135.05 && latitude > 3.86 && latitude < 53.55;

/** A sum of sine waves, each `height * sin(π * value / length)`. */
const waves = (value: number, ...parts: [height: number, length: number][]): number =>
  (parts.reduce((sum, [height, length]) => sum + height * Math.sin((Math.PI * value) / length), 0) *
    2) /
  3;

export function wgsToGcj(place: Position): Position {
  if (!isShifted(place)) return place;
  const { latitude, longitude } = place;
  // The shift is a polynomial around longitude 105 and latitude 35, with sine waves on top.
  const x = longitude - 105;
  const y = latitude - 35;
  const ripple = waves(x, [20, 1 / 6], [20, 1 / 2]);
  const north =
    -100 + 2 * x + 3 * y + 0.2 * y * y + 0.1 * x * y + 0.2 * Math.sqrt(Math.abs(x)) + ripple;
  const east = 300 + x + 2 * y + 0.1 * x * x + 0.1 * x * y + 0.1 * Math.sqrt(Math.abs(x)) + ripple;
  const northMetres = north + waves(y, [20, 1], [40, 3]) + waves(y, [160, 12], [320, 30]);
  const eastMetres = east + waves(x, [20, 1], [40, 3]) + waves(x, [150, 12], [300, 30]);

  // Metres become degrees through the ellipsoid's radii at this latitude: one along the meridian,
  // one along the parallel, which shrinks with the cosine.
  const angle = (latitude * Math.PI) / 180;
  const bend = 1 - ECCENTRICITY * Math.sin(angle) ** 2;
  const meridian = (AXIS * (1 - ECCENTRICITY)) / (bend * Math.sqrt(bend));
  const parallel = (AXIS / Math.sqrt(bend)) * Math.cos(angle);
  return {
    latitude: latitude + (northMetres * 180) / (meridian * Math.PI),
    longitude: longitude + (eastMetres * 180) / (parallel * Math.PI),
  };
}

export function gcjToWgs(place: Position): Position {
  if (!isShifted(place)) return place;
  let guess = place;
  for (let i = 0; i < CORRECTIONS; i++) {
    const shifted = wgsToGcj(guess);
    // Moves the guess by what its shifted position still misses. The shift hardly changes over a
    // few hundred metres, so the error shrinks quickly with each round.
    guess = {
      latitude: guess.latitude + place.latitude - shifted.latitude,
      longitude: guess.longitude + place.longitude - shifted.longitude,
    };
  }
  return guess;
}

/**
 * Seven decimals are about a centimetre and hide what the corrections leave over.
 */
const rounded = (degrees: number): number => Number(degrees.toFixed(7));

/** Reads "116.397128,39.916527", the longitude first. */
export function gaodeLocationToWgs(text: unknown): Position | null {
  if (typeof text !== 'string') return null;
  const [longitude, latitude] = text.split(',').map(Number);
  // "116.4" has no latitude and "a,b" gives NaN; both end here as null.
  if (!text || !Number.isFinite(longitude) || !Number.isFinite(latitude)) return null;
  const place = gcjToWgs({ latitude: latitude, longitude: longitude });
  return { latitude: rounded(place.latitude), longitude: rounded(place.longitude) };
}
