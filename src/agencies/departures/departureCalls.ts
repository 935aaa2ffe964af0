import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { tripApi } from '@/core/client/tripApi';
import type { AgencyDeparture, GuideDeparture, JoinSource } from '@/records/departure';
import type { DepartureMessage } from '@/records/trip';
import type { TripAddress } from '@/records/tripAddress';
import { tellNewTrip } from '@/trips/open/newTrips';

interface JoinOptions {
  /** The traveller's personal code. */
  guestCode?: string;
  /** What the guest list knows of them: an email address or a phone number. */
  contact?: string;
  childrenAges?: number[];
}

export const fetchDeparture = (code: string): Promise<AgencyDeparture> =>
  apiFetchJSON(apiPath`/departures/${code}.json`);

/** Answers the id of the trip that the traveller gets. */
export async function joinDeparture(
  code: string,
  source: JoinSource,
  { guestCode, contact, childrenAges }: JoinOptions,
): Promise<number> {
  const joined = await apiFetchJSON<{ user_trip_preference_id: number }>(
    apiPath`/departures/${code}/join.json`,
    repeatable('POST', {
      source,
      guest_code: guestCode || undefined,
      contact: contact || undefined,
      children_ages: childrenAges?.length ? childrenAges : undefined,
    }),
  );
  tellNewTrip();
  return joined.user_trip_preference_id;
}

export const requestSeat = (code: string): Promise<void> =>
  apiSend(apiPath`/departures/${code}/request_join.json`, repeatable('POST'));

/** Answers what the backend has stored. */
export async function setShareCheckins(tripId: number, isSharing: boolean): Promise<boolean> {
  const stored = await apiFetchJSON<{ share_checkins: boolean }>(
    apiPath`/api/mobile/departure_memberships/${tripId}`,
    repeatable('PATCH', { share_checkins: isSharing }),
  );
  return stored.share_checkins;
}

export async function fetchGuideDepartures(): Promise<GuideDeparture[]> {
  const path = '/api/mobile/guide_departures';
  const answer = await apiFetchJSON<{ departures?: GuideDeparture[] | null } | null>(path);
  return answer?.departures ?? [];
}

export interface GroupLetter {
  body: string;
  /** Sent again with the same one, it goes out once. */
  client_key: string;
}

/** Answers how many travellers it has reached. */
export async function messageGroup(departureId: number, letter: GroupLetter): Promise<number> {
  const path = apiPath`/api/mobile/guide_departures/${departureId}/broadcast`;
  return (await apiFetchJSON<{ recipients: number }>(path, repeatable('POST', letter))).recipients;
}

/** What has been written to a group, the newest first. It stands in each copy of its trip. */
export async function fetchGroupMessages(address: TripAddress): Promise<DepartureMessage[]> {
  return (await tripApi.getTrip(address)).agency_departure?.messages ?? [];
}

export const fetchAgencyInviteUrl = async (): Promise<string | null> =>
  (await apiFetchJSON<{ url?: string | null } | null>('/api/mobile/agency_invite'))?.url ?? null;
