/** Stands in the page of a build: see tools/lib/splitScripts.mjs. */
const page = globalThis as { __fetchAllCode?: () => Promise<void> };

export const fetchAllCode = async (): Promise<void> => page.__fetchAllCode?.();

export const isCodeMissing = (error: unknown): boolean =>
  (error as Error | null)?.name === 'AsyncRequireError';
