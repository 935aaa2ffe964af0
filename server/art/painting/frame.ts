import type { AspectRatio, MapBounds } from '../../../src/records/styledMap';
import { projectX, projectY, unproject, type Box, type LatLng } from '../../invented/land/geometry';

/** What a picture covers, and how large it is. */
export interface Frame {
  width: number;
  height: number;
  box: Box;
  /** Pixels to what is one pixel in a picture of the usual size: lines keep their weight. */
  unit: number;
}

/** A place in the picture, in pixels. */
export interface Spot {
  x: number;
  y: number;
}

const SIZES: Record<AspectRatio, [width: number, height: number]> = {
  portrait: [1080, 1920],
  cinematic: [1440, 1440],
  landscape: [1920, 1080],
};
/** Room for the stops, as a share of the picture: the rest is the country around them. */
const ROOM = { across: 0.7, down: 0.66 };
/** Share of the world's width: some two kilometres in the south of Europe. */
const LEAST = 7e-5;

export const sizeOf = (ratio: AspectRatio) => ({ width: SIZES[ratio][0], height: SIZES[ratio][1] });

export function frameAround(places: LatLng[], ratio: AspectRatio, width = SIZES[ratio][0]): Frame {
  const [fullWidth, fullHeight] = SIZES[ratio];
  const height = Math.round((width * fullHeight) / fullWidth);
  const xs = places.map(({ lng }) => projectX(lng));
  const ys = places.map(({ lat }) => projectY(lat));
  const [left, right, top, bottom] = [
    Math.min(...xs),
    Math.max(...xs),
    Math.min(...ys),
    Math.max(...ys),
  ];
  const share = Math.max(
    (right - left) / ROOM.across / width,
    (bottom - top) / ROOM.down / height,
    LEAST / width,
  );
  const [middleX, middleY] = [(left + right) / 2, (top + bottom) / 2];
  const box = {
    minX: middleX - (share * width) / 2,
    maxX: middleX + (share * width) / 2,
    minY: middleY - (share * height) / 2,
    maxY: middleY + (share * height) / 2,
  };
  return { width, height, box, unit: width / fullWidth };
}

export function boundsOf({ box }: Frame): MapBounds {
  const [northEast, southWest] = [unproject(box.maxX, box.minY), unproject(box.minX, box.maxY)];
  return {
    ne_lat: northEast.lat,
    ne_lng: northEast.lng,
    sw_lat: southWest.lat,
    sw_lng: southWest.lng,
  };
}

/** Where a line of the world's map lies in the picture. */
export function toPixels({ box, width, height }: Frame, line: readonly number[]): number[] {
  const [across, down] = [width / (box.maxX - box.minX), height / (box.maxY - box.minY)];
  return line.map((n, i) => (i % 2 === 0 ? (n - box.minX) * across : (n - box.minY) * down));
}

export const pixelOf = (frame: Frame, { lat, lng }: LatLng): Spot => {
  const [x, y] = toPixels(frame, [projectX(lng), projectY(lat)]);
  return { x, y };
};
