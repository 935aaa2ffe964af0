/** A browser needs no root for gestures; the sheets that use them bring the library with them. */
export { View as GestureRoot } from 'react-native';
