/** How long a sheet takes to open or close. */
export const SHEET_MS = 260;
