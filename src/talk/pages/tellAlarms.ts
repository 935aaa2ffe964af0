/*
 * Answers a request for alarms with a text and with links to the traveller's own trip. The trip is
 * picked first, then looked up among the copies on the phone, and the links that come out of this
 * decide which text is told.
 */
import { writtenIn } from '@/core/texts/texts';
import type { CommandMatch } from '@/records/voiceCommand';
import { tripCache } from '@/trips/copies/tripCache';

import type { CommandContext, CommandResult, HelpLinks } from '../commands/command.types';
import { listOwnTrips, pickOpen } from '../ownTrip/ownTrips';
import { alarmTexts } from './alarmTexts';

async function isSaved(id: number): Promise<boolean> {
  const copies = await tripCache.getAllCachedTripIds();
  // The id has to match together with the type, as copies of other types are listed here too.
  return copies.some((copy) => copy.type === 'user_trip' && copy.id === id);
}

/** The way to the alarms of the trip that is open, under way or next, or to what they still need. */
async function wayToAlarms(context: CommandContext, isOnline: boolean): Promise<HelpLinks> {
  if (!context.userId) return {};
  const trip = pickOpen(await listOwnTrips('', context, isOnline), context);
  if (!trip || trip.isOver) return {};
  const { id, to, about } = trip;
  const page = { trip: `/user-trip/${id}?at=today` };
  if (await isSaved(id)) return page;
  const { name, no_of_days: dayCount, country_codes } = about;
  const address = { id, type: 'user_trip', userId: Number(context.userId) } as const;
  // The page is given along with what saving needs, so the presence of save is what tells the two
  // cases apart.
  return { ...page, save: { ...address, name, dayCount, to_date: to || null, country_codes } };
}

/** Travellers set alarms by hand. Null for any other request. */
export async function tellAlarms(
  { command, args }: CommandMatch,
  context: CommandContext,
  isOnline: boolean,
): Promise<CommandResult | null> {
  if (args?.courtesy !== 'alarms') return null;
  // A failed lookup ends like having no trip: no links, and the text about saving first.
  const help = await wayToAlarms(context, isOnline).catch((): HelpLinks => ({}));
  const key = help.trip && !help.save ? 'alarms.on_page' : 'alarms.save_first';
  const responseText = writtenIn(context.language, () => alarmTexts.t(key));
  return { success: true, command, responseText, help };
}
