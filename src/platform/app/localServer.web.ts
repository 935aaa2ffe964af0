/** The local backend serves the browser form itself. */
export const localServer = location.origin;
