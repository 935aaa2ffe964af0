/** Where lines begin. A browser keeps "left" as it is. */
export const textStart = 'start' as 'left';

/** Where the lines of a text begin that is read in its own direction, whatever the layout's. */
export const ownTextStart = (isRtl: boolean): 'left' | 'right' => (isRtl ? 'right' : 'left');
