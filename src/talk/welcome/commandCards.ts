/*
 * Holds the table of commands that are shown to travellers, and the lookups on it. The types Card
 * and CommandId are derived from the table, so a new row widens both without further edits.
 */
import { SIGN_IN_REASONS, type SignInReason } from '@/core/session/signInReasons';
import type { IconName } from '@/core/ui/Icon';
import { getSignInReasonForCommand } from '@/sentences/commandTable';
import type { VoiceCommandType } from '@/records/voiceCommand';

/** Something that can be asked for, as it is shown to travellers. */
interface CommandCard {
  /** Its texts end with it. */
  id: string;
  icon: IconName;
  command: VoiceCommandType;
}

/**
 * The const assertion keeps ids and commands as literal types, on which CommandId rests. The
 * satisfies clause checks the rows against CommandCard without widening them to plain strings.
 */
export const COMMAND_CATEGORIES = [
  {
    id: 'trips',
    commands: [
      { id: 'plan_trip', icon: 'add', command: 'PlanTrip' },
      { id: 'modify_trip', icon: 'edit', command: 'ModifyTrip' },
      { id: 'show_trip', icon: 'luggage', command: 'NavigateToUserTripPreferenceOverview' },
      { id: 'view_day', icon: 'calendar', command: 'NavigateToUserDayItinerary' },
      { id: 'where_are_we_going', icon: 'route', command: 'WhereAreWeGoing' },
    ],
  },
  {
    id: 'navigation',
    commands: [
      { id: 'go_to_destination', icon: 'pin', command: 'NavigateToDestination' },
      { id: 'directions', icon: 'navigate', command: 'DirectionsToDestination' },
    ],
  },
  {
    id: 'info',
    commands: [
      { id: 'audio_guide', icon: 'headphones', command: 'DestinationAudioGuide' },
      { id: 'ask_question', icon: 'help', command: 'AnswerQuestion' },
    ],
  },
  {
    id: 'search',
    commands: [
      { id: 'search_hotels', icon: 'hotel', command: 'SearchHotels' },
      { id: 'search_flights', icon: 'plane', command: 'SearchFlights' },
      { id: 'search_activities', icon: 'ticket', command: 'SearchActivities' },
      { id: 'search_restaurants', icon: 'restaurant', command: 'SearchRestaurants' },
    ],
  },
  {
    id: 'offline',
    commands: [
      { id: 'download_trip', icon: 'cloud-download', command: 'DownloadTripOffline' },
      { id: 'download_assistant', icon: 'download', command: 'DownloadAssistant' },
      { id: 'show_downloads', icon: 'list', command: 'ShowDownloads' },
    ],
  },
] as const satisfies { id: string; commands: CommandCard[] }[];

export type Card = (typeof COMMAND_CATEGORIES)[number]['commands'][number];
export type CommandId = Card['id'];

/** Why one has to sign in for a command, or null when nobody has to. */
export function signInReasonOf({ command }: Card): SignInReason | null {
  // The reason for the command is looked up among SIGN_IN_REASONS, which gives it the narrower
  // type. One that isn't in that list comes out as null, the same as no reason.
  const reason = getSignInReasonForCommand(command);
  return SIGN_IN_REASONS.find((known) => known === reason) ?? null;
}

const CARDS: readonly Card[] = COMMAND_CATEGORIES.flatMap(({ commands }) => [...commands]);

/**
 * The result follows the order of the ids, not of the table: 'show_trip' before 'plan_trip' stays
 * that way round. An id given twice gives its card twice. The lookup can't miss, because CommandId
 * is made from the same table.
 */
export const cardsOf = (ids: readonly CommandId[]): Card[] =>
  ids.map((id) => CARDS.find((card) => card.id === id)!);
