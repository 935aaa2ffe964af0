import { tripApi } from '@/core/client/tripApi';
import { useStopEdit } from '@/itinerary/stopEdit/useStopEdit';
import { changedStops } from '@/trips/edits/editNews';
import type { dayLoader } from '@/trips/open/dayLoader';

/** The assistant's changes to the stops of the day that a page shows. */
export const useDayStopEdit = ({ store, load }: ReturnType<typeof dayLoader>) =>
  useStopEdit(() => ({
    shownDay: () => store.state.day,
    fetchDay: (id) => tripApi.getDayItinerary(id, 'user_trip'),
    reload: () => load({ again: true }),
    onChanged(dayIds) {
      const { trip } = store.state;
      if (trip)
        changedStops.tell({ trip: { id: trip.id, type: 'user_trip' }, dayIds, isPending: false });
    },
  }));
