import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import type { TripStop } from '@/records/trip';

/** A trip that anybody may open, and that goes to the place. */
export interface PublicTrip {
  id: number;
  share_token: string;
  name?: string | null;
  region?: string | null;
  no_of_days?: number | null;
  views_count?: number | null;
  user?: { full_name?: string | null } | null;
}

interface SharedPlace {
  destination: TripStop | null;
  public_trips?: PublicTrip[] | null;
}

/** The place behind a link. Its token comes from anywhere, and stays one part of the address. */
export const fetchSharedPlace = async (shareToken: string): Promise<SharedPlace> =>
  apiFetchJSON(apiPath`/destinations/${shareToken}/with_public_trips.json`);
