import { createContext } from 'react';

/**
 * For what somebody writes or chooses in a window: when another screen opens, the window then waits on
 * its own screen, in place of closing.
 */
export const KeepWindow = createContext(() => {});
