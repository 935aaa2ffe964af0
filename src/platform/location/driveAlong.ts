import { clock } from '../clock/clock';

export interface TrackPoint {
  latitude: number;
  longitude: number;
  accuracy?: number;
  /** Since the start. Without it, two seconds after the point before. */
  seconds?: number;
}

type Driven = TrackPoint & { speed: number; course: number };

const METRES_A_DEGREE = 111_195;

/** How fast and whither one was going at a point of a track. */
export function movementAt(track: readonly TrackPoint[], i: number): Driven {
  const at = track[i];
  const [from, to] = i ? [track[i - 1], at] : [at, track[1] ?? at];
  const north = (to.latitude - from.latitude) * METRES_A_DEGREE;
  const east =
    (to.longitude - from.longitude) * METRES_A_DEGREE * Math.cos((at.latitude * Math.PI) / 180);
  const seconds = secondsBetween(from, to) || 1;
  return {
    ...at,
    speed: Math.hypot(north, east) / seconds,
    course: ((Math.atan2(east, north) * 180) / Math.PI + 360) % 360,
  };
}

function secondsBetween(from: TrackPoint, to: TrackPoint): number {
  if (from === to) return 0;
  return from.seconds === undefined || to.seconds === undefined ? 2 : to.seconds - from.seconds;
}

/** Moves a phone along a track. Its clock runs with it, `pace` times as fast as the world's. */
export async function driveAlong(
  track: readonly TrackPoint[],
  pace: number,
  move: (at: Driven) => void,
): Promise<void> {
  for (let i = 0; i < track.length; i++) {
    const ms = i ? 1000 * secondsBetween(track[i - 1], track[i]) : 0;
    await new Promise((done) => setTimeout(done, ms / pace));
    await clock.advance(ms - ms / pace);
    move(movementAt(track, i));
  }
}
