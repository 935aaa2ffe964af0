import { useEffect, useRef } from 'react';

import { pageReader } from '@/platform/pages/pageReader';

import { type PageText } from './pageText';
import { readSocialPage } from './readSocialPage';

/** Reads posts for a form. Who closes it meanwhile wants no trip. */
export function useSocialPages() {
  const isOpen = useRef(false);
  const isReading = useRef(false);
  useEffect(() => {
    isOpen.current = true;
    return () => {
      isOpen.current = false;
      // Else it may be another form's page that is read.
      if (isReading.current) void pageReader.stop();
    };
  }, []);
  return {
    async read(link: string): Promise<PageText | null> {
      isReading.current = true;
      const page = await readSocialPage(link);
      isReading.current = false;
      return page;
    },
    isWanted: () => isOpen.current,
  };
}
