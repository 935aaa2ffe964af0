import type { CommandResult } from '../commands/command.types';
import { openScreen } from '../commands/openScreen';
import { savedDayPath } from '../offline/choices';
import { dateInWords } from './dateInWords';
import { dayNamed } from './dayNamed';
import { findOwnDay } from './ownDay';
import { datesOf, dayOn, findOwnTrip, type OwnDay } from './ownTrips';
import { planCuesIn } from './planCues';
import type { Asked } from './teller.types';

/** "Friday" is one of the open trip, of the one under way or of the next one, before any other. */
async function findDayNamed(asked: Asked): Promise<OwnDay | null> {
  const { name, said, date, today, context, isOnline } = asked;
  const trip = await findOwnTrip(name, context, isOnline);
  const dates = trip?.bundle.trip.from_date ? datesOf(trip.bundle.trip) : null;
  const named = dates && dayNamed(said, today, dates, planCuesIn(said));
  const own = trip && named ? dayOn(trip, named) : null;
  return own ?? (name ? null : findOwnDay(date, context, isOnline));
}

/** "Go to Friday", "Open tomorrow's plan". Null where the traveller has no such day. */
export async function openOwnDay(asked: Asked): Promise<CommandResult | null> {
  const own = await findDayNamed(asked);
  if (!own) return null;
  const path = savedDayPath(own.trip, own.day.id, asked.context.userId);
  return {
    ...openScreen('NavigateToUserDayItinerary', path),
    openedDay: dateInWords(own.date),
  };
}
