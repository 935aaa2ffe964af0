import type { Backend } from '../../core/backend';
import { departuresOf } from './departures';
import offers from './departures.json';
import { membersOf } from './members';

/** Whose group a traveller's copy of a trip belongs to. */
export function groupTripOf(backend: Backend, tripCopyId: number) {
  const member = membersOf(backend).ofTrip(tripCopyId);
  const departure = member && departuresOf(backend).get(member.departureId);
  if (!departure) return null;
  const { offer, agency, to } = departure;
  return { agencyId: agency.id, departureName: offer.name, endDate: to };
}

/** A group of the agency that anybody can join. */
export function openDepartureOf(agencyId: number) {
  const offer = offers.find(
    ({ agency, join_mode, seats }) => agency === agencyId && join_mode === 'open' && seats > 0,
  );
  return offer ? { name: offer.name, short_token: offer.code } : null;
}
