/** In a browser it would be a script from Google's servers. */
export const hasGoogleMap = false;
