/** No store stands behind a browser. */
export const offerStoreUpdate = async (): Promise<void> => undefined;
