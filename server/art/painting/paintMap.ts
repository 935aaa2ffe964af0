/*
 * Paints a map from the ground up and returns it as JPEG. The journey gives the frame, the frame
 * the ground, and the way over that ground decides where landmark pictures find room. Peaks,
 * compass and towns have to wait for this, because they are given the placed pictures and the way.
 * The steps share one canvas and paint over each other, so their order is part of the picture.
 */
import type { MapStyle } from '../../../src/records/artStyles';
import type { AspectRatio } from '../../../src/records/styledMap';
import { prepareMaps } from '../../invented/land/prepareMaps';
import { Canvas } from '../../invented/pictures/canvas';
import { drawCompass } from './drawCompass';
import { drawLandmark, nameLandmark } from './drawLandmark';
import { drawStops, drawWay, pacesAlong, wayOf } from './drawJourney';
import { drawPeaks } from './drawPeaks';
import { drawTowns } from './drawTowns';
import { frameAround, pixelOf } from './frame';
import { groundOf } from './ground';
import { inSquares } from './inSquares';
import { journeyOf, type StoredJourney } from './journey';
import { encodeJpeg } from './jpeg';
import { placeLandmarks } from './landmarks';
import { MAP_PAINTS } from './mapStyles';
import { paintGround } from './paintGround';
import { strew } from './strew';

interface MapWanted {
  style: MapStyle;
  journey: StoredJourney;
  ratio: AspectRatio;
  /** Pixels; without it the picture has its full size. */
  width?: number;
}

const PACE = 16;

/** Lets other calls through. */
const pause = () => new Promise((resolve) => setImmediate(resolve));

/** The same wish always gives the same picture. */
export async function paintMap({ style, journey, ratio, width }: MapWanted): Promise<Buffer> {
  await prepareMaps();
  const { stops, landmarks } = journeyOf(journey);
  const paint = MAP_PAINTS[style];
  const frame = frameAround(stops, ratio, width);
  const canvas = new Canvas(frame.width, frame);
  const ground = groundOf(frame, paint.shake);
  await pause();
  paintGround(frame, ground, paint, canvas.pixels);
  await pause();
  strew(canvas, frame, ground, paint.specks);

  const legs = wayOf(frame, ground, stops);
  const way = legs.flatMap((leg) => pacesAlong(leg, PACE * frame.unit));
  const spots = stops.map((stop) => pixelOf(frame, stop));
  const sights = landmarks.map((landmark) => pixelOf(frame, landmark));
  // Sights count as stops here, so a picture doesn't cover the spot of another landmark either.
  const placed = placeLandmarks(frame, landmarks, [...spots, ...sights], way);
  drawPeaks(canvas, frame, ground, placed, way, paint.peaks);
  drawCompass(canvas, frame, ground, placed, way, paint.compass);
  if (ground.isWide) drawTowns(canvas, frame, ground, placed, [...way, ...spots], paint);
  drawWay(canvas, frame, legs, paint);
  for (const landmark of placed) drawLandmark(canvas, landmark, paint);
  // Runs before names and stops are drawn, so these stay sharp. The minimum of 2 matters: in a
  // small picture the side could round to 0, and the loops in inSquares would never end.
  if (paint.squares) inSquares(canvas, Math.max(2, Math.round(paint.squares * frame.unit)));
  for (const landmark of placed) nameLandmark(canvas, landmark, paint);
  drawStops(canvas, frame, spots, paint);
  await pause();
  return encodeJpeg(canvas);
}
