/*
 * Makes a command and its arguments out of the free text that a language model answers with. The
 * answer is first parsed, by ever looser means, into a name and raw arguments. The name is then
 * matched to a known command, where the traveller's own words settle the pair that models confuse.
 * Last, the arguments are cleaned and cut down to those that the command takes. What can't be read
 * ends as null or as a missing argument, not as an exception.
 */
import { countKeywords, getCommandDefinition } from '@/sentences/commandTable';
import { DIRECTIONS_CUE, TOMORROW_CUE } from '@/sentences/cues';
import { knownArgs } from '@/sentences/readArgs';
import { travelMeans } from '@/sentences/travelMeans';
import type { CommandArgs, VoiceCommandType } from '@/records/voiceCommand';

import { LLM_MATCHED_COMMANDS } from './modelPrompt';

interface ModelAnswer {
  command: string;
  args?: CommandArgs;
}

/** Null for what is no JSON. */
function readJSON(text: string): unknown {
  try {
    return JSON.parse(text);
  } catch {
    return null;
  }
}

/** JSON as small models get it wrong: commas before a bracket, single quotes, bare keys. */
const repaired = (text: string): string =>
  text
    .replace(/,\s*(?=[}\]])/g, '')
    .replace(/'/g, '"')
    .replace(/(\w+)\s*:/g, '"$1":');

function readFields(text: string): ModelAnswer | null {
  // Reads the value behind a key in text that is no JSON: “command = LiveTranslate” gives
  // “LiveTranslate”. The value is read from group 1, so a key with a group of its own must not
  // capture, as in “day(?:Id)?”.
  const after = (key: string, value: string) =>
    new RegExp(`\\b${key}["']?\\s*[:=]\\s*["']?(${value})`, 'i').exec(text)?.[1]?.trim();
  // Without such a field, the first command of the list that the answer mentions anywhere is
  // taken.
  const command =
    after('command', '\\w+') ?? LLM_MATCHED_COMMANDS.find((one) => text.includes(one));
  if (!command) return null;
  const args = {
    ...Object.fromEntries(
      ['name', 'destination', 'region', 'query'].map((key) => [key, after(key, '[^"\'\\n,}]+')]),
    ),
    dayId: after('day(?:Id)?', '\\d+'),
  };
  return { command, args };
}

/** What the model has chosen, however broken its answer is. The form is asked for, but not promised. */
export function parseLlmResponse(answer: string): ModelAnswer | null {
  // Reaches from the first brace to the last, so nested arguments stay inside. The repaired text
  // comes last because the repair turns each apostrophe into a double quote, which would break a
  // sound answer with a name like “Sant'Angelo”. It makes {"command": "LiveTranslate"} of
  // {command: 'LiveTranslate',}.
  const braces = /\{[^]*\}/.exec(answer)?.[0] ?? '';
  for (const text of [answer.trim(), braces, repaired(braces)]) {
    // Object turns null into an empty object, so text that didn't parse can be taken apart without
    // an error.
    const { command, args } = Object(readJSON(text)) as Partial<ModelAnswer>;
    if (command && typeof command === 'string') return { command, args: Object(args) };
  }
  return readFields(answer);
}

/**
 * Asked only when no command fits. The keys have to be in lower case without spaces, underscores
 * or hyphens, since names are brought to that form first.
 */
const ALIASES: Record<string, VoiceCommandType> = {
  showdestination: 'NavigateToDestination',
  takemeto: 'DirectionsToDestination',
  takemethere: 'DirectionsToDestination',
  tripoverview: 'NavigateToUserTripPreferenceOverview',
  showtrip: 'NavigateToUserTripPreferenceOverview',
  mytrip: 'NavigateToUserTripPreferenceOverview',
  showday: 'NavigateToUserDayItinerary',
  tellmeabout: 'DestinationAudioGuide',
  translation: 'LiveTranslate',
  howdoi: 'AnswerQuestion',
  whatis: 'AnswerQuestion',
};

/** The command that a name stands for, also one that is only nearly right. */
function fuzzyMatchCommand(name: string | null | undefined): VoiceCommandType | null {
  const key = (name ?? '').replace(/[\s_-]/g, '').toLowerCase();
  // An empty key is contained in every name and would fit the first command of the list.
  if (!key) return null;
  const fits = (command: string) => command.includes(key) || key.includes(command);
  return (
    LLM_MATCHED_COMMANDS.find((command) => fits(command.toLowerCase())) ?? ALIASES[key] ?? null
  );
}

function isAskedFor(command: VoiceCommandType, utterance: string): boolean {
  const row = getCommandDefinition(command);
  return !!row && countKeywords(row, utterance) > 0;
}

/** Models mix up the page of a place and the way there, so clear words of the traveller decide. */
export function resolveLlmCommand(name: string, utterance: string): VoiceCommandType | null {
  const command = fuzzyMatchCommand(name);
  if (command !== 'NavigateToDestination' && command !== 'DirectionsToDestination') return command;
  const wantsWay =
    isAskedFor('DirectionsToDestination', utterance) || DIRECTIONS_CUE.test(utterance);
  const wantsPage = isAskedFor('NavigateToDestination', utterance);
  // When the words ask for both or for neither, they decide nothing and the model's choice stands.
  if (wantsWay === wantsPage) return command;
  return wantsWay ? 'DirectionsToDestination' : 'NavigateToDestination';
}

/** A name without what models add to it. */
function cleanModelName(value: unknown): string | undefined {
  if (typeof value !== 'string') return undefined;
  // Keeps what comes before the first brace, angle bracket, quote, line break or code fence, then
  // drops invisible characters and a note in brackets at the end: “Louvre (Paris)” becomes
  // “Louvre”.
  const name = value
    .split(/[{}<>\n"]|```/)[0]
    .replace(/[\u200b-\u200d\ufeff]/g, '')
    .replace(/\s*\([^)]*\)?\s*$/, '')
    .trim();
  // The group is optional, so an empty name is turned down along with “N/A” and “none”.
  return /^(n\/?a|none|unknown|null)?$/i.test(name) ? undefined : name;
}

export function argsFromModel(
  command: VoiceCommandType,
  { name, region, destination, dayId }: CommandArgs,
  utterance: string,
): CommandArgs {
  const called = cleanModelName(name ?? region ?? destination);
  // “Day 12” gives “12”, still as text.
  const day = typeof dayId === 'string' ? /\d{1,2}/.exec(dayId)?.[0] : undefined;
  switch (command) {
    case 'NavigateToUserTripPreferenceOverview':
      return knownArgs({ region: called });
    case 'NavigateToUserDayItinerary':
      return knownArgs({ dayId: day, region: called });
    case 'WhereAreWeGoing':
      // Read from the traveller's words and not from the model's arguments, as are the question
      // and the means of travel below. Without a cue for tomorrow it is today.
      return { day_reference: TOMORROW_CUE.test(utterance) ? 'tomorrow' : 'today' };
    case 'AnswerQuestion':
      return { query: utterance };
    case 'LiveTranslate':
      return {};
    case 'DirectionsToDestination':
      return knownArgs({ destination: called, travel_mode: travelMeans(utterance)?.mode });
    default:
      return knownArgs({ destination: called });
  }
}
