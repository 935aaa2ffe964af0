/** Where lines begin. A browser keeps "left" as it is. */
export const textStart = 'start' as 'left';
