import { withBlanks } from '../../src/wording/chineseBlanks';
import turnSentences from '../../src/wording/turnSentences.json';
import { metersBetween, type LatLng } from '../invented/land/geometry';
import { routeBetween, type Route, type RouteMode, type RouteStep, type Turn } from './directions';
import { encodePolyline } from './encodePolyline';

interface SentencePart {
  text: string;
  bold: boolean;
}

interface GuidedStep {
  start_lat: number;
  start_lng: number;
  text: string;
  parts: SentencePart[];
  street: string | null;
  maneuver: Turn | null;
  distance_meters: number;
  duration_seconds: number;
}

type GuidedRoute =
  | { status: 'fallback' }
  | {
      status: 'success';
      encoded_polyline: string;
      distance_meters: number;
      duration_seconds: number;
      steps: GuidedStep[];
    };

/** Nobody announces a bend in the same street, or a corner that is passed at once. */
const SHORT_M = 15;
/** The car stands in the street, the nearest crossing lies ahead or behind. */
const TO_THE_STREET = 150;

/** What the sentences call a turn. */
const nameOf = (turn: Turn): string =>
  turn === 'uturn-left' ? 'u_turn' : turn.replace('turn-', '').replaceAll('-', '_');

/** With the street set off from the rest. */
function sentence(turn: Turn, street: string, language: string): SentencePart[] {
  const say = (key: string): string => {
    const row: Record<string, string> =
      turnSentences[`navigation.${key}` as keyof typeof turnSentences];
    return row[language] ?? row.en;
  };
  const isStart = turn === 'depart';
  if (!street || turn === 'ferry')
    return [{ text: say(isStart ? 'step_follow_road' : `turn_${nameOf(turn)}`), bold: false }];
  const [before, after] = isStart ? ['', ''] : say(`step_${nameOf(turn)}_onto`).split('{{street}}');
  const parts = [
    { text: before, bold: false },
    { text: street, bold: true },
    { text: after, bold: false },
  ];
  return withBlanks(
    parts.filter(({ text }) => text),
    language,
  );
}

/** Steps as a passenger would count them: one a street. */
function worthSaying(steps: RouteStep[]): RouteStep[] {
  const kept: RouteStep[] = [];
  for (const step of steps) {
    const last = kept.at(-1);
    const goesOn = step.turn === 'straight' && (!step.name || step.name === last?.name);
    if (last && (goesOn || step.distance_m < SHORT_M)) {
      last.distance_m += step.distance_m;
      last.duration_s += step.duration_s;
      last.name ||= step.name;
    } else kept.push({ ...step });
  }
  return kept;
}

function startingAt(from: LatLng, route: Route): Route {
  const gap = metersBetween(from, route.points[0]);
  if (gap < 1 || gap > TO_THE_STREET) return route;
  const [first, ...rest] = route.steps;
  return {
    ...route,
    points: [from, ...route.points],
    distance_m: route.distance_m + Math.round(gap),
    steps: [{ ...first, at: from, distance_m: first.distance_m + Math.round(gap) }, ...rest],
  };
}

/** The way for somebody who is guided along it, from exactly where they are. */
export function guidedRoute(
  from: LatLng,
  to: LatLng,
  mode: RouteMode,
  language: string,
): GuidedRoute {
  const found = routeBetween(from, to, mode);
  if (!found || found.points.length < 2) return { status: 'fallback' };
  const { points, distance_m, duration_s, steps } = startingAt(from, found);
  return {
    status: 'success',
    encoded_polyline: encodePolyline(points),
    distance_meters: distance_m,
    duration_seconds: duration_s,
    steps: worthSaying(steps).map((step) => {
      const parts = sentence(step.turn, step.name, language);
      return {
        start_lat: step.at.lat,
        start_lng: step.at.lng,
        text: parts.map(({ text }) => text).join(''),
        parts,
        street: step.name || null,
        maneuver: step.turn === 'depart' ? null : step.turn,
        distance_meters: step.distance_m,
        duration_seconds: step.duration_s,
      };
    }),
  };
}
