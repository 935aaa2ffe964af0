import { offerTripParts } from '@/saving/download/tripParts';

export function startAgencies(): void {
  offerTripParts({
    agencies: {
      recordDownloaded: async ({ id }) =>
        (await import('./departures/usageEvents')).recordAgencyTripDownloaded(id),
    },
  });
}
