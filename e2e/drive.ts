import { decodePolyline } from '../src/maps/legs/encodedPolyline';
import type { TrackPoint } from '../src/platform/location/driveAlong';
import { calculateBearing, metresBetween, type Position } from '../src/trips/facts/position';
import type { AnyPhone } from './anyPhone';
import { drawRarely } from './drawRarely';
import type { Phone } from './phone';

const FIX_SECONDS = 2;
const SPEED = 13;
const PACE = 40;
/** So many fixes go to the phone at once: what a busy machine takes long for doesn't hang. */
const STRETCH = 20;

/** The streets that the backend leads along. */
export async function streetsBetween(
  phone: AnyPhone,
  from: Position,
  to: Position,
  mode = 'driving',
): Promise<Position[]> {
  const query = new URLSearchParams({
    origin_lat: `${from.latitude}`,
    origin_lng: `${from.longitude}`,
    dest_lat: `${to.latitude}`,
    dest_lng: `${to.longitude}`,
    mode,
  });
  const answer = await fetch(`${phone.address}/direction_segments/recalculate?${query}`);
  return decodePolyline((await answer.json()).encoded_polyline);
}

/** The fixes of somebody who goes along a line at so many metres a second. */
export function fixesAlong(line: Position[], speed: number): TrackPoint[] {
  const fixes: TrackPoint[] = [];
  let ahead = 0;
  line.slice(1).forEach((to, i) => {
    const from = line[i];
    const length = metresBetween(from, to);
    for (; ahead < length; ahead += speed * FIX_SECONDS) {
      const at = (axis: keyof Position) => from[axis] + ((to[axis] - from[axis]) * ahead) / length;
      fixes.push({ latitude: at('latitude'), longitude: at('longitude') });
    }
    ahead -= length;
  });
  return [...fixes, line.at(-1)!];
}

/** Where a line first turns by more than a bend, at least so many metres from its start. */
export function firstTurn(line: Position[], after: number): number {
  let gone = 0;
  for (let i = 1; i < line.length - 1; i++) {
    gone += metresBetween(line[i - 1], line[i]);
    const [before, next] = [i - 1, i].map((at) => calculateBearing(line[at], line[at + 1]));
    const turn = Math.abs(((next - before + 540) % 360) - 180);
    if (gone > after && turn > 60) return i;
  }
  throw new Error('The line has no turn');
}

/** A point straight ahead of where a line turns. */
export function missedTurn(line: Position[], turn: number, metres: number): Position {
  const [from, to] = [line[turn - 1], line[turn]];
  const share = metres / metresBetween(from, to);
  const on = (axis: keyof Position) => to[axis] + (to[axis] - from[axis]) * share;
  return { latitude: on('latitude'), longitude: on('longitude') };
}

const follow = (phone: Phone, track: TrackPoint[], pace = PACE): Promise<void> =>
  drawRarely(phone, async () => {
    // The last fix of each stretch tells the next one how fast it goes.
    for (let at = 0; at < track.length; at += STRETCH)
      await phone.set.drive(track.slice(Math.max(0, at - 1), at + STRETCH), pace);
  });

/** Where the open navigation leads. */
function goalOf(phone: Phone): Position {
  const { searchParams } = new URL(phone.page.url());
  return {
    latitude: Number(searchParams.get('destLat')),
    longitude: Number(searchParams.get('destLng')),
  };
}

/** On a day by bus one is led on foot. Who has a car says so. */
export async function takeTheCar(phone: Phone): Promise<void> {
  await phone.see('Your plan goes by public transport');
  await phone.press(/^Travel mode/);
  await phone.press('By car');
  await phone.seeNoMore('Your plan goes by public transport');
}

/** Goes to the door of where the open screen leads. Answers where that is. */
export async function driveThere(phone: Phone, from: Position): Promise<Position> {
  const goal = goalOf(phone);
  const way = [...(await streetsBetween(phone, from, goal)), goal];
  await follow(phone, fixesAlong(way, SPEED));
  await phone.see('You have arrived');
  return goal;
}

/** Drives to where the open screen leads, past a turn after so many metres, and on by the new way. */
export async function driveWithMissedTurn(
  phone: Phone,
  from: Position,
  picture: string,
  after = 600,
): Promise<void> {
  await phone.see(/^Turn (left|right) onto/);
  const goal = goalOf(phone);
  const way = await streetsBetween(phone, from, goal);
  const turn = firstTurn(way, after);
  const said = (await phone.set.spoken()).length;
  await follow(phone, fixesAlong(way.slice(0, turn + 1), SPEED));
  await phone.screenshot(`${picture} on the way`);
  const beyond = missedTurn(way, turn, 230);
  await follow(phone, fixesAlong([way[turn], beyond], SPEED), PACE / 8);
  await phone.until('a new way is told', async () =>
    (await phone.set.spoken()).slice(said).some(({ text }) => /^You have left/.test(text)),
  );
  await phone.screenshot(`${picture} new way`);
  const back = [...(await streetsBetween(phone, beyond, goal)), goal];
  await follow(phone, fixesAlong(back, SPEED));
  await phone.see('You have arrived');
}
