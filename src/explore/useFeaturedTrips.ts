import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { useLocale } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { useNetworkState } from '@/core/ui/useNetworkState';

import { featuredTripsLoader } from './featuredTripsLoader';
import { prefetchPhotos } from './prefetchPhotos';

/** The trips of other travellers that the backend picks. */
export function useFeaturedTrips() {
  const [loader] = useState(() => featuredTripsLoader((trips) => void prefetchPhotos(trips)));
  const state = useStore(loader.store);
  const locale = useLocale();
  const { online } = useNetworkState();
  const currency = useAuth().user?.preferred_currency || null;
  useEffect(() => {
    void loader.load();
  }, [loader, locale, online, currency]);
  return { ...state, reload: loader.reload };
}
