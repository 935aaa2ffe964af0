import { isReferring } from '@/sentences/cues';
import { matchRequest } from '@/sentences/matchRequest';
import { anyPhrase } from '@/sentences/phrases';
import { plainRequest } from '@/sentences/plainRequest';
import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';

import { argumentText } from '../commands/argumentText';
import type { ContextResolution } from '../commands/command.types';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
import followUps from './followUps.json';
import { isRecent, recentEntries, type Recency } from './recentEntries';

interface Said<T> {
  value: T;
  at: number;
  fromText: string;
}

/** What the traveller's last requests were about. */
interface RecentEntities {
  lastCommand?: { command: string; at: number; fromText: string };
  destination?: Said<string>;
  region?: Said<string>;
  dayReference?: Said<string>;
}

type Slot = ContextResolution['slot'];
const slots: Partial<Record<string, Slot>> = {
  NavigateToDestination: 'destination',
  DirectionsToDestination: 'destination',
  DestinationAudioGuide: 'destination',
  PlanTrip: 'region',
  SearchHotels: 'region',
  SearchFlights: 'region',
  SearchActivities: 'region',
  SearchRestaurants: 'region',
};

type Request = Pick<CommandMatch, 'command' | 'args'>;

/** What a request is about, and the argument that names it. Questions are asked about places too. */
function subjectOf({ command, args }: { command: string; args?: CommandArgs }): {
  slot?: Slot;
  field: string;
} {
  const isOfPlace =
    command === 'AnswerQuestion' && (!args?.about || /^(hours|entry)$/.test(String(args.about)));
  const slot = isOfPlace ? 'destination' : slots[command];
  return { slot, field: isOfPlace ? 'place' : (slot ?? '') };
}

/** Whether an argument names nothing by itself: it is missing, or a word such as "there". */
const isReferentialValue = (value: unknown): boolean =>
  value === undefined ||
  value === null ||
  (typeof value === 'string' && (!value.trim() || isReferring(value)));

/** Whether a request has to be asked back where it leads. */
export const lacksPlace = ({ command, args = {} }: CommandMatch): boolean =>
  (slots[command] === 'destination' && !args.own && isReferentialValue(args.destination)) ||
  (command === 'PlanTrip' && !args.query && isReferentialValue(args.region));

const nameOf = (value: unknown): string | undefined =>
  typeof value === 'string' && !isReferentialValue(value) ? value.trim() : undefined;

const wordsOf = ({ matchResult, text }: CommandHistoryEntry): string =>
  (matchResult?.original_text ?? matchResult?.originalText)?.trim() || text;

const TOLD = { slot: 'destination', field: 'destination' } as const;

export function buildRecentEntities(
  history: readonly CommandHistoryEntry[],
  recency?: Recency,
): RecentEntities {
  const found: RecentEntities = {};
  for (const entry of recentEntries(history, recency)) {
    if (!entry.success) continue;
    const from = { at: entry.timestamp, fromText: wordsOf(entry) };
    const command = entry.matchResult?.command ?? entry.command;
    const args: CommandArgs = entry.matchResult?.args ?? {};
    // "What's the next stop?" is answered with one.
    const { slot, field } = command === 'WhereAreWeGoing' ? TOLD : subjectOf({ command, args });
    const name = slot && nameOf(args[field]);
    const day = typeof args.day_reference === 'string' && args.day_reference.trim();
    if (command) found.lastCommand ??= { command, ...from };
    if (name) found[slot] ??= { value: name, ...from };
    if (day) found.dayReference ??= { value: day, ...from };
  }
  return found;
}

const refersToPlace = ({ region }: CommandArgs): boolean =>
  typeof region === 'string' && isReferring(region);

/** The request says by itself where it is about. */
function isPlaced(command: VoiceCommandType, args: CommandArgs): boolean {
  if (command === 'SearchFlights') return true;
  // Nobody finds a trip planned that they haven't asked for: the request has to say "there".
  if (command === 'PlanTrip') return !refersToPlace(args);
  if (command === 'ModifyTrip') return !!args.day_reference;
  return !!(args.use_current_location || args.useCurrentLocation);
}

/** "Wann schließt sie?", "C’est ouvert ?": who is asked for hours is a place, and nobody. */
const PRONOUN = /^(sie|er|c|elle|il|ella|él|هو|هي)$/i;

const WORD = /[\p{L}\p{M}-]+/gu;

const wholeRequest = (phrases: Record<string, string[]>) =>
  anyPhrase(Object.values(phrases).flat(), '^', `[ '?]*$`);
const IS_FAR = wholeRequest(followUps.far);
const IS_DEAR = wholeRequest(followUps.entry);

/** "Is it far?" and "How much is it to get in?" ask about the place that was spoken of, and name none. */
function followUp({ command, args }: Request): Request | null {
  const { text } = plainRequest(argumentText(args.query));
  if (IS_FAR.test(text)) return { command: 'DirectionsToDestination', args: {} };
  return IS_DEAR.test(text) ? { command, args: { ...args, about: 'entry' } } : null;
}

/**
 * "Is it open on Monday?", "Comment y aller ?" and "¿Cómo llego allí?" are understood with a name
 * in place of "it", at the end, or without "allí". Any other question stays as it was read.
 */
function openRequest(match: Request, name?: string): Request {
  const { query, about, courtesy } = match.args ?? {};
  if (!name || match.command !== 'AnswerQuestion' || courtesy) return match;
  const following = followUp(match);
  if (following || about) return following ?? match;
  const text = argumentText(query).replace(/[?？؟]/g, '');
  const put = (other: string) => text.replace(WORD, (word) => (isReferring(word) ? other : word));
  const bare = put('');
  if (bare === text) return match;
  for (const words of [put(name), `${bare} ${name}`, bare]) {
    const { command, args } = matchRequest(words);
    if (args.about === 'hours' && args.place === name)
      return { command, args: { ...args, query, place: undefined } };
    const isWay = command === 'DirectionsToDestination' && !args.own;
    if (isWay && (args.destination ?? name) === name)
      return { command, args: { ...args, destination: undefined } };
  }
  return match;
}

/** Fills in what a request leaves open: "hotels there" after a plan for Kyoto. */
export function resolveCommandArgs(
  request: Request,
  recent: RecentEntities,
  recency?: Recency,
): (Request & { resolution: ContextResolution }) | null {
  const { command, args } = openRequest(request, recent.destination?.value);
  const { slot, field } = subjectOf({ command, args });
  const said = args?.[field];
  const known = slot && recent[slot];
  const isQuestion = command === 'AnswerQuestion';
  const isOpen = isReferentialValue(said) || (isQuestion && PRONOUN.test(String(said)));
  if (!known || !isOpen || !isRecent(known.at, recency)) return null;
  if (isQuestion && !args?.about) return null;
  if (slot === 'region' && isPlaced(command, args ?? {})) return null;
  const { value, fromText: text, at } = known;
  const trigger = typeof said === 'string' ? said.trim() : '';
  // Who plans or answers reads the whole request, and has heard nothing else.
  const isRead = (isQuestion || command === 'PlanTrip') && args.query;
  const query = isRead ? { query: `${args.query} (${value})` } : {};
  return {
    command,
    args: { ...args, ...query, [field]: value },
    resolution: { slot, value, trigger, borrowedFrom: { text, at } },
  };
}

/** Names that are likely to be said again, for the recogniser of speech. Failed requests name them too. */
export function recentEntityNames(
  history: readonly CommandHistoryEntry[],
  { limit = 10, ...recency }: Recency & { limit?: number } = {},
): string[] {
  const names = new Map<string, string>();
  for (const { matchResult } of recentEntries(history, recency)) {
    for (const value of [matchResult?.args?.destination, matchResult?.args?.region]) {
      const name = nameOf(value);
      if (name && !names.has(name.toLowerCase())) names.set(name.toLowerCase(), name);
    }
  }
  return [...names.values()].slice(0, limit);
}

let entities: RecentEntities = {};

export function setRecentEntities(recent: RecentEntities): void {
  entities = recent;
}
export const setRecentEntitiesFromHistory = (
  history: readonly CommandHistoryEntry[],
  recency?: Recency,
): void => setRecentEntities(buildRecentEntities(history, recency));

/** The match with what it borrows from the requests before it. */
export function applyCommandContext(match: CommandMatch): {
  match: CommandMatch;
  resolution: ContextResolution | null;
} {
  try {
    const resolved = resolveCommandArgs(match, entities);
    if (resolved) {
      const { resolution, ...request } = resolved;
      return { match: { ...match, ...request }, resolution };
    }
    if (match.command === 'PlanTrip' && refersToPlace(match.args ?? {})) {
      // Nobody knows where "there" is, so that the traveller is asked.
      const { query: _query, region: _region, ...args } = match.args;
      return { match: { ...match, args }, resolution: null };
    }
  } catch (error) {
    console.warn('[CommandContext] resolution failed, using the command as matched:', error);
  }
  return { match, resolution: null };
}
