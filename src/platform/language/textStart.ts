/** Where lines begin. On the phone "left" turns with the layout, and numbers alone would not. */
export const textStart = 'left' as const;
