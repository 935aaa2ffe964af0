/** What an agency reads at once. */
export const LONGEST_LETTER = 2000;
