import { PortTimesCard } from '@/companion/port/PortTimesCard';
import { allDaysOf, dayNumberOf } from '@/trips/facts/tripDays';

import type { DayPage } from '../day.types';

export function PortTimes({ page: { trip, day, isOwner } }: { page: DayPage }) {
  const dayNumber = dayNumberOf(day, allDaysOf(trip));
  if (!trip?.agency_departure || !dayNumber) return null;
  return (
    <PortTimesCard
      info={trip.agency_departure}
      dayNumber={dayNumber}
      tripId={trip.id}
      fromDate={trip.from_date}
      owner={isOwner}
    />
  );
}
