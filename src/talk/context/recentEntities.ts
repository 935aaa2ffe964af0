import { isReferring } from '@/sentences/cues';
import type { CommandArgs, CommandMatch, VoiceCommandType } from '@/records/voiceCommand';

import type { ContextResolution } from '../commands/command.types';
import type { CommandHistoryEntry } from '../history/commandHistory.types';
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
    const slot = slots[command];
    const name = slot && nameOf(args[slot]);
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

/** Fills in what a request leaves open: "hotels there" after a plan for Kyoto. */
export function resolveCommandArgs(
  { command, args }: Pick<CommandMatch, 'command' | 'args'>,
  recent: RecentEntities,
  recency?: Recency,
): { args: CommandArgs; resolution: ContextResolution } | null {
  const slot = slots[command];
  const said = slot && args?.[slot];
  const known = slot && recent[slot];
  if (!known || !isReferentialValue(said) || !isRecent(known.at, recency)) return null;
  if (slot === 'region' && isPlaced(command, args ?? {})) return null;
  const { value, fromText: text, at } = known;
  const trigger = typeof said === 'string' ? said.trim() : '';
  // The planner reads the whole wish, and has heard nothing else.
  const wish = command === 'PlanTrip' && args.query ? { query: `${args.query} (${value})` } : {};
  return {
    args: { ...args, ...wish, [slot]: value },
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
    if (resolved)
      return { match: { ...match, args: resolved.args }, resolution: resolved.resolution };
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
