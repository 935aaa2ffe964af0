import { createContext } from 'react';

/** Around a page of two panes: its sheets stand in the second, and what they change stays in sight. */
export const SheetsBeside = createContext(false);
