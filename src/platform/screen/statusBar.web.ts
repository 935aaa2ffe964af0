/** A page has none. */
export const StatusBar = (_props: { style: 'auto' | 'light' }) => null;
