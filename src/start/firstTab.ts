/** Where the app opens when nothing says otherwise. */
export const FIRST_TAB = '/audio';
