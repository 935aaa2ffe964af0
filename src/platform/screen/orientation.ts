import { lockAsync, OrientationLock, unlockAsync } from 'expo-screen-orientation';
import { Dimensions } from 'react-native';

/** A window this wide at the app's start may turn; phones stay upright. */
export const ROTATION_MIN_STARTUP_WIDTH = 768;

let mayTurn: boolean | null = null;

// A device that can't be locked simply goes on turning.
const ignore = () => undefined;

/** For screens that are better seen on their side, until what this answers is called. */
export function freeOrientation(): () => void {
  void unlockAsync().catch(ignore);
  return restoreAppOrientationLock;
}

/** Decides for the whole run of the app: a phone that is unfolded later stays as it is. */
export function applyAppOrientationLock(width = Dimensions.get('window').width): void {
  mayTurn = width >= ROTATION_MIN_STARTUP_WIDTH;
  restoreAppOrientationLock();
}

export function restoreAppOrientationLock(): void {
  if (mayTurn === null) applyAppOrientationLock();
  else if (mayTurn) freeOrientation();
  else void lockAsync(OrientationLock.PORTRAIT_UP).catch(ignore);
}
