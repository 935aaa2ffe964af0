import { getCurrentLocale } from '@/core/texts/texts';
import type { RoadMode, RoadRoute } from '@/maps/streets/street.types';
import { withBlanks } from '@/wording/chineseBlanks';
import { MANEUVERS, type TurnType } from '@/wording/turnTypeOf';
import { metresBetween, type Position } from '@/trips/facts/position';

import { instructionTexts } from './instructionTexts';
import type { NavigationStep, SentencePart } from './navigationRoute.types';
import { STRAIGHT_LEG_STEP_M } from './path';

/** A step and the point of the path where it begins. */
export interface PlacedStep extends NavigationStep {
  pathIndex: number;
}

/** A step that begins further from the path belongs to another way. */
export const STEP_MATCH_MAX_DISTANCE_M = 40;

const numberOf = (value: unknown): number =>
  typeof value === 'number' || (typeof value === 'string' && value.trim()) ? Number(value) : NaN;
const textOf = (value: unknown): string => (typeof value === 'string' ? value : '');

function partsOf(value: unknown, text: string): SentencePart[] {
  const parts = (Array.isArray(value) ? value : [])
    .map((part) => ({ text: textOf(part?.text), bold: !!part?.bold }))
    .filter((part) => part.text);
  return parts.length ? parts : [{ text, bold: false }];
}

/** The backend's steps. One that doesn't say where or what is left out. */
export function parseServerSteps(value: unknown): NavigationStep[] {
  return (Array.isArray(value) ? value : []).flatMap((step) => {
    const location = { latitude: numberOf(step?.start_lat), longitude: numberOf(step?.start_lng) };
    const text = textOf(step?.text).trim();
    if (!text || !Number.isFinite(location.latitude + location.longitude)) return [];
    return {
      text,
      parts: partsOf(step.parts, text),
      street: textOf(step.street).trim() || null,
      maneuver: textOf(step.maneuver) || null,
      location,
      distance: numberOf(step.distance_meters) || 0,
      duration: numberOf(step.duration_seconds) || 0,
    };
  });
}

/**
 * The point of a path next to a place, from one of them on; -1 when all are too far. Neighbours on the
 * path are close together: from a point far away, the next ones can't be near yet.
 */
function pointAt(place: Position, path: readonly Position[], from: number): number {
  let index = -1;
  let least = STEP_MATCH_MAX_DISTANCE_M;
  for (let i = from; i < path.length;) {
    const metres = metresBetween(place, path[i]);
    const away = (metres - least) / (2 * STRAIGHT_LEG_STEP_M);
    if (metres < least) [index, least] = [i, metres];
    i += Math.max(1, Math.floor(away));
  }
  return index;
}

/** In the order of the way, each after the one before. The path has to be a dense one. */
export function placeStepsOnPath(
  steps: readonly NavigationStep[],
  path: readonly Position[],
): PlacedStep[] {
  const placed: PlacedStep[] = [];
  let from = 0;
  for (const step of path.length > 1 ? steps : []) {
    const pathIndex = pointAt(step.location, path, from);
    if (pathIndex < 0) continue;
    placed.push({ ...step, pathIndex });
    from = pathIndex + 1;
  }
  return placed;
}

/** The instructions of a way that is joined further on: where one sets out is never announced. */
export const stepsFrom = (
  start: Position,
  [first, ...rest]: readonly NavigationStep[],
): NavigationStep[] => (first ? [{ ...first, location: start }, ...rest] : []);

/** The street of the longest step that has one: it names the way. */
export function viaStreet(steps: readonly NavigationStep[] = []): string | null {
  const named = steps.filter(({ street }) => street);
  return (
    named.reduce<NavigationStep | null>(
      (longest, step) => (longest && longest.distance >= step.distance ? longest : step),
      null,
    )?.street ?? null
  );
}

/** Stands in a sentence for a part of it, so that it can be found again. */
const MARKER = '\uE000';

type TextKey = keyof typeof instructionTexts.rows;

/** What may follow a turn at once. */
type NextTurn = Exclude<TurnType, 'straight'> | 'ferry';

type Sentence = Pick<NavigationStep, 'text' | 'parts'>;

/** A sentence around another part. */
function sentenceAround(sentence: string, around: SentencePart[]): Sentence {
  const parts = withBlanks(
    sentence
      .split(MARKER)
      .flatMap((text, i) => [...(i ? around : []), ...(text ? [{ text, bold: false }] : [])]),
    getCurrentLocale(),
  );
  return { text: parts.map(({ text }) => text).join(''), parts };
}

/** The sentence, with the street set off from the rest. */
export const sentenceWithStreet = (key: TextKey, street: string): Sentence =>
  sentenceAround(instructionTexts.t(key, { street: MARKER }), [{ text: street, bold: true }]);

/** "Turn right onto Rua Augusta, then left" */
export const sentenceWithNext = ({ parts }: Sentence, next: NextTurn): Sentence =>
  sentenceAround(instructionTexts.t(`navigation.then_${next}`, { instruction: MARKER }), parts);

function sentenceOf(turn: TurnType | 'start', street: string | null, mode: RoadMode): Sentence {
  const plain = (text: string, bold = false) => ({ text, parts: [{ text, bold }] });
  if (turn === 'start')
    return street ? plain(street, true) : plain(instructionTexts.t('navigation.step_follow_road'));
  const onFoot = turn === 'u_turn' && mode === 'foot';
  if (street)
    return sentenceWithStreet(
      onFoot ? 'navigation.step_turn_around_onto' : `navigation.step_${turn}_onto`,
      street,
    );
  return plain(instructionTexts.t(onFoot ? 'navigation.turn_around' : `navigation.turn_${turn}`));
}

/** The instructions for a way that the phone found on its own streets. */
export const roadRouteToNavSteps = ({ steps }: RoadRoute, mode: RoadMode): NavigationStep[] =>
  steps.map(({ turnType, isFerry, location, distance, duration, ...step }) => {
    const street = step.street?.trim() || null;
    const board = instructionTexts.t('navigation.turn_ferry');
    return {
      ...(isFerry
        ? { text: board, parts: [{ text: board, bold: false }] }
        : sentenceOf(turnType, street, mode)),
      street,
      maneuver: isFerry ? 'ferry' : turnType === 'start' ? null : MANEUVERS[turnType],
      location,
      distance,
      duration,
    };
  });
