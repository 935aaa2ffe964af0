/** With `style="auto"` the phone's clock and signs stand out from a light app and a dark one. */
export { StatusBar } from 'expo-status-bar';
