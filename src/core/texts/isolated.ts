/**
 * For a name or an amount inside a sentence of another writing direction: without it, Arabic turns
 * "4 days in Lisbon" into "days in Lisbon 4".
 */
export const isolated = (text: string): string => `\u2068${text}\u2069`;
