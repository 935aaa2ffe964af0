import { modelManager } from '@/assistant/modelManager';
import { withTimeout } from '@/core/client/networkErrors';
import { languageNamed } from '@/core/languages/languageNamed';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { beginExpense } from '@/papers/expenses/openExpenses';
import { spokenExpense, tellsExpense } from '@/papers/expenses/spoken/spokenExpense';
import type { CommandMatch } from '@/records/voiceCommand';
import { openWatchOverMe } from '@/safety/watch/openWatchOverMe';
import { languageAround } from '@/translate/lines/firstLanguages';

import { argumentText } from '../commands/argumentText';
import { type AskedPage, askedPage } from '../commands/askedPages';
import type { CommandContext, CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { failed, refused } from '../commands/results';
import { spokenLanguage } from '../commands/searchUserTrips';
import { loginRequiredResult } from '../commands/voiceFailure';
import { countriesToCall, tellEmergencyNumbers, whomToCall } from '../emergencies/emergencyNumbers';
import { emergencyTexts } from '../emergencies/emergencyTexts';
import { findOwnTripNow } from '../emergencies/tripsNow';
import { needsConnection } from '../offline/offlineAnswers';
import { findNextTrip, findOwnTripId } from '../ownTrip/ownTrips';
import { tellBookingNumber } from '../ownTrip/tellOfTrip';

const { t } = emergencyTexts;

type Opener = (
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
) => CommandResult | Promise<CommandResult | null>;

const screen =
  (path: string): Opener =>
  ({ command }) =>
    openScreen(command, path);

/** Those of the trip that was named, else of the one under way or the next. */
const papers =
  (
    open: (trip: { id: number }) => void,
    tripsOnPhone: () => Promise<number[]>,
    { isNew = false } = {},
  ): Opener =>
  async ({ command, args }, context, isOnline) => {
    if (!context.userId) return loginRequiredResult(command);
    try {
      const trip = await findOwnTripId(argumentText(args.region), context, isOnline);
      // Papers may be on the phone without their trip.
      const kept = isOnline || args.region ? [] : await tripsOnPhone();
      const id = trip && (isNew || !kept.length || kept.includes(trip)) ? trip : kept[0];
      if (!id) return refused(command, 'common.voice_cmd_no_matching_trips');
      open({ id });
      return { success: true, command };
    } catch (error) {
      return failed(command, error, 'common.voice_cmd_search_trips_failed');
    }
  };
const documents = papers(openDocuments, async () =>
  (await import('@/papers/documents/keptDocuments')).keptDocuments.trips(),
);
const tripsWithExpenses = async () =>
  (await import('@/papers/expenses/keptExpenses')).keptExpenses.trips();

/** What was just spent stands in the form, and is kept without a network, too. */
const expenses: Opener = async (match, context, isOnline) => {
  const { command, originalText = '' } = match;
  const isReadable = async () =>
    tellsExpense(originalText) || (await tripsWithExpenses()).length > 0;
  const isLost = !!context.userId && !isOnline;
  if (isLost && !(await isReadable())) return needsConnection(command, context.offlineReason);
  const begun = spokenExpense(originalText);
  const open = papers((trip) => beginExpense(trip, begun), tripsWithExpenses, { isNew: !!begun });
  const opened = await open(match, context, isOnline);
  // Only the backend knows trips that aren't on the phone.
  return isLost && !opened?.success ? needsConnection(command, context.offlineReason) : opened;
};

/** The number of a hotel is told at once. What was booked in the app may belong to no trip. */
const bookings: Opener = async ({ command, args }, context, isOnline) => {
  const isNumber = args.about === 'bookingNumber' && context.userId;
  const asked = { name: '', date: '', today: '', said: '', context, isOnline };
  const write = isNumber ? await tellBookingNumber(asked).catch(() => null) : null;
  return write
    ? { success: true, command, responseText: writtenIn(context.language, write) }
    : openScreen(command, '/bookings');
};

/** Nobody who needs help waits longer for the backend. */
const PATIENCE_MS = 1500;

/** "How do you say thank you in Japanese?" Without an assistant or a language, the words wait in the field. */
const phrase: Opener = async ({ command, args, mayNeedHelp, originalText = '' }, { language }) => {
  const path = '/live-translate';
  const user = spokenLanguage(language) ?? getCurrentLocale();
  const [around, numbers] = mayNeedHelp
    ? await Promise.all([
        args.into ? null : withTimeout(languageAround(), PATIENCE_MS).catch(() => null),
        whomToCall(originalText, language),
      ])
    : [];
  const other = languageNamed(argumentText(args.into)) ?? around;
  const isPair = !!other && other !== user;
  await modelManager.initialize();
  const isWaiting = !isPair || modelManager.getState().activeModel === 'none';
  const navigationParams = {
    ...(isPair && { user, other }),
    say: argumentText(args.say),
    ...(numbers && { numbers }),
    ...(isWaiting && { keyboard: 'user' }),
  };
  return { ...openScreen(command, path, navigationParams), navigationParams };
};

/** The numbers to call are told at once, and nothing opens over them. */
const safety: Opener = async ({ command, args, originalText = '' }, { language }) => {
  const call = await countriesToCall(originalText);
  return {
    success: true,
    command,
    responseText: tellEmergencyNumbers(call, language),
    help: { call, place: argumentText(args.destination) },
  };
};

/** Where one says that all is well: on the trip under way, or else on the next one. */
const checkIn: Opener = async ({ command }, context, isOnline) => {
  if (!context.userId) return loginRequiredResult(command);
  const userId = Number(context.userId);
  try {
    const trip = (await findOwnTripNow(userId)) ?? (await findNextTrip(context, isOnline));
    if (trip) openWatchOverMe(trip);
    const why = trip ? undefined : writtenIn(context.language, () => t('check_in.no_trip'));
    return { success: true, command, responseText: why };
  } catch (error) {
    return failed(command, error, 'common.voice_cmd_search_trips_failed');
  }
};

/** It holds all settings, too. */
const profile = screen('/(tabs)/profile');

const OPENERS: Record<AskedPage, Opener> = {
  profile,
  settings: profile,
  prices: screen('/search/price-tracking'),
  bookings,
  picture: screen('/picture-translate'),
  documents,
  expenses,
  phrase,
  safety,
  checkIn,
};

/** Opens the page that was asked for, with or without a network. Null for any other request. */
export async function openAskedPage(
  match: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  const page = askedPage(match.args ?? {});
  return page ? OPENERS[page](match, context, isOnline) : null;
}
