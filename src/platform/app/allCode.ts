/** In the browser: fetches the code of every screen that hasn't been opened yet. The phone has it all. */
export const fetchAllCode = async (): Promise<void> => undefined;

/** Whether something failed because its code could not be fetched. */
export const isCodeMissing = (_error: unknown): boolean => false;
