/*
 * Builds small street graphs for tests from places in metres and streets between their indexes.
 * They are written in the file's format and go through the app's own parser, so a change of format
 * shows here too.
 */
import { parseStreetFile } from './parseStreetFile';
import type { RoadGraph, StreetFile } from './street.types';

/**
 * File units are millionths of a degree. A degree is about 111,195 m, so a metre is about 8.99
 * units; east to west this holds only near the equator.
 */
const UNITS_PER_METER = 1e6 / ((12_742_000 * Math.PI) / 360);

export type Spot = [east: number, north: number];
export type Street = [from: number, to: number, flags: number, name?: number];

/**
 * Flags are bits: ONE_WAY is one of the two in CAR, FOOT is a third, and ALL is 7.
 */
export const CAR = 3;
export const ONE_WAY = 1;
export const FOOT = 4;
export const ALL = CAR | FOOT;

/** A street file around 0° 0°, with its nodes given in metres. */
function streetFile(spots: Spot[], streets: Street[], more: Partial<StreetFile> = {}) {
  // Rounded before the differences are taken, so errors don't add up: 0, 10 and 20 m become 0, 90
  // and 180, stored as 0, 90, 90.
  const units = spots.map((spot) => spot.map((meters) => Math.round(meters * UNITS_PER_METER)));
  return {
    v: 1,
    nodes: units.flatMap(([east, north], i) => [
      east - (units[i - 1]?.[0] ?? 0),
      north - (units[i - 1]?.[1] ?? 0),
    ]),
    edges: streets.flatMap(([from, to, flags, name = 0]) => [from, to, flags, name]),
    classes: ['minor'],
    names: [],
    ...more,
  };
}

export const streetsOf = (...file: Parameters<typeof streetFile>): Promise<RoadGraph> =>
  parseStreetFile(JSON.stringify(streetFile(...file)));

export const positionAt = ([east, north]: Spot) => ({
  latitude: (north * UNITS_PER_METER) / 1e6,
  longitude: (east * UNITS_PER_METER) / 1e6,
});
