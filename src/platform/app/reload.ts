/** Loads the page anew, where the app is one. Answers nothing on the phone. */
export const reloadApp = (): true | undefined => undefined;
