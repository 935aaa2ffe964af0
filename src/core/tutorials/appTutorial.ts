/** The name under which it is known as seen. */
export const APP_TUTORIAL = 'app_tour';

let offer = async (): Promise<void> => undefined;

/** The tutorial of the whole app. It leads through many rooms, so the app's start puts it together. */
export const appTutorial = {
  provide: (offered: () => Promise<void>): void => void (offer = offered),
  /** Offers it again, whether it was seen or not. */
  replay: (): Promise<void> => offer(),
};
