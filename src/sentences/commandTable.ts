import type { VoiceCommandType } from '@/records/voiceCommand';
import rows from './commandTable.json';

export interface VoiceCommandDefinition {
  command: VoiceCommandType;
  /** For the prompts of language models. */
  description: string;
  /** English and in small letters. They count anywhere in a request, also inside a word. */
  keywords: string[];
  /** The address that the command opens, with places for parameters such as ":tripId". */
  outputPath?: string;
  requiresAuth: boolean;
  signInReason?: string;
  requiresTripContext: boolean;
}

/** All that a traveller can ask for. The order decides between commands that fit equally well. */
export const AUDIO_COMMANDS = rows as VoiceCommandDefinition[];

/** What the phone can do without a network. */
export const OFFLINE_SUPPORTED_COMMANDS: readonly VoiceCommandType[] = [
  'NavigateToDestination',
  'DirectionsToDestination',
  'NavigateToUserTripPreferenceOverview',
  'NavigateToUserDayItinerary',
  'DestinationAudioGuide',
  'LiveTranslate',
  'AnswerQuestion',
  'WhereAreWeGoing',
  'DownloadTripOffline',
  'DownloadAssistant',
  'ShowDownloads',
];

export const getCommandDefinition = (command: string): VoiceCommandDefinition | undefined =>
  AUDIO_COMMANDS.find((row) => row.command === command);

export function getSignInReasonForCommand(command: string): string | undefined {
  const row = getCommandDefinition(command);
  return row?.requiresAuth ? (row.signInReason ?? 'voice_commands') : undefined;
}

export const getAllCommandTypes = (): VoiceCommandType[] =>
  AUDIO_COMMANDS.map(({ command }) => command);

/** How many keywords of a command a request has. */
export function countKeywords({ keywords }: VoiceCommandDefinition, text: string): number {
  const request = text.toLowerCase();
  return keywords.filter((keyword) => request.includes(keyword)).length;
}

/** The commands that a request has English keywords of, the likeliest first. */
export const preFilterCommands = (text: string): VoiceCommandDefinition[] =>
  AUDIO_COMMANDS.map((row) => ({ row, count: countKeywords(row, text) }))
    .filter(({ count }) => count > 0)
    .sort((a, b) => b.count - a.count)
    .map(({ row }) => row);

/** Fills in an address. What isn't known keeps its colon. */
export const resolveOutputPath = (template: string, params: Record<string, unknown>): string =>
  Object.entries(params).reduce(
    (path, [name, value]) =>
      value === undefined || value === null
        ? path
        : path.replace(`:${name}`, () => encodeURIComponent(String(value))),
    template,
  );
