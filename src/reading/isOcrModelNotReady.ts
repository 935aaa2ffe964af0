const WAITING = /(optional module|model) to be downloaded|waiting for the .*model/is;

/** The phone still fetches what it reads photos with. It only says so in words. */
export const isOcrModelNotReady = (failure: unknown): boolean =>
  WAITING.test(String((failure as Error | null)?.message ?? failure ?? ''));
