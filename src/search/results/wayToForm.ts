import type { Href } from 'expo-router';

import { router } from '@/core/ui/router';

/** The form with the criteria of some results. */
export interface FormOfResults {
  route: Href;
  /** Of the button that leads there. */
  title: string;
  /** The results were opened from it. After a reload or a link there is none to go back to. */
  isBehind: boolean;
}

/** Beside their form, results need no button that leads there. */
export function wayToForm({ route, title, isBehind }: FormOfResults, isBeside: boolean) {
  const back = () => (isBehind ? router.backOr(route) : router.replace(route));
  return { back, change: isBeside ? undefined : { title, onPress: back } };
}
