import type { Sign } from '@/safety/watch/newestSign';

/** The text that says what was heard. */
export const signWords = ({ isSos, isFine }: Sign) =>
  isSos ? 'watch.last_sos' : isFine ? 'watch.checked_in' : 'watch.last_sign';
