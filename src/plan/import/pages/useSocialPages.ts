import { useEffect, useRef } from 'react';

import { pageReader } from '@/platform/pages/pageReader';

import { readSocialPage } from './readSocialPage';

/** Reads posts for a form. Who closes it meanwhile wants no trip. */
export function useSocialPages() {
  const isOpen = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      void pageReader.stop();
    };
  }, []);
  return { read: readSocialPage, isWanted: () => isOpen.current };
}
