/** Tables whose rows go with their trip, by their `trip_id`. Each topic names its own. */
export const tripTables = new Set<string>();
