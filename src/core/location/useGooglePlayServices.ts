import { useEffect, useState } from 'react';

import { getKnownGooglePlayServices, googlePlayServices } from './googlePlayServices';

export function useGooglePlayServices(): { hasPlayServices: boolean; isLoading: boolean } {
  const [answer, setAnswer] = useState({
    hasPlayServices: getKnownGooglePlayServices(),
    isLoading: true,
  });
  useEffect(() => {
    void googlePlayServices().then((hasPlayServices) =>
      setAnswer({ hasPlayServices, isLoading: false }),
    );
  }, []);
  return answer;
}
