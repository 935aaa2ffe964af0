/** The downloads are a part of the traveller's notices. */
export const DOWNLOADS_ROUTE = '/notifications';
