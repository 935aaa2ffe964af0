import { build } from '../app/build';

/** Google's map shows nothing, and stops the app, in a build without a key of its own. */
export const hasGoogleMap = !!build.value('googleMapsApiKey');
