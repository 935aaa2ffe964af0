import * as Expo from 'expo-location';

import type { Location, Position } from './location.types';
import { hasPlayServices } from '../app/playServices';
import { systemPosition, watchSystemPosition } from './systemLocation';

export const point = ({ coords, timestamp }: Expo.LocationObject): Position => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
  speed: coords.speed,
  course: coords.heading,
  timestamp,
});

const within = <T>(ms: number, work: Promise<T>): Promise<T | null> =>
  Promise.race([work, new Promise<null>((done) => setTimeout(() => done(null), ms))]);

// Without this the phone asks to have its location switched on whenever a map opens.
const quietly = { mayShowUserSettingsDialog: false };

type Listener = (degrees: number) => void;
let compass: Promise<Expo.LocationSubscription> | null = null;
const turns = new Set<Listener>();

export const location = {
  permission: async () => (await Expo.getForegroundPermissionsAsync()).status,
  async askPermission() {
    const { granted } = await Expo.requestForegroundPermissionsAsync();
    if (granted && !(await Expo.hasServicesEnabledAsync()))
      await Expo.enableNetworkProviderAsync().catch(() => undefined);
    return granted;
  },
  async current({ high = false, timeoutMs = 15_000 } = {}) {
    const accuracy = high ? Expo.Accuracy.High : Expo.Accuracy.Balanced;
    const fix = Expo.getCurrentPositionAsync({ accuracy, ...quietly }).then(point, () =>
      systemPosition(timeoutMs),
    );
    return within(timeoutMs, fix);
  },
  async lastKnown(maxAge) {
    const last = await Expo.getLastKnownPositionAsync({ maxAge }).catch(() => null);
    return last && point(last);
  },
  async watch({ everyMs, everyMetres, high }, listener) {
    // Where Google's services are missing, Expo's watch begins and then never tells anything.
    if (!(await hasPlayServices())) return watchSystemPosition(listener);
    const accuracy = high ? Expo.Accuracy.BestForNavigation : Expo.Accuracy.Balanced;
    const watch = await Expo.watchPositionAsync(
      { accuracy, timeInterval: everyMs, distanceInterval: everyMetres, ...quietly },
      (at) => listener(point(at)),
    );
    return () => watch.remove();
  },
  placeAt: async (position) => (await Expo.reverseGeocodeAsync(position))[0] ?? null,
  // Expo knows one watch of the compass: a second silences the first, and both end with it.
  async watchHeading(listener) {
    const own: Listener = (degrees) => listener(degrees);
    turns.add(own);
    compass ??= Expo.watchHeadingAsync(({ trueHeading, magHeading }) =>
      turns.forEach((turn) => turn(trueHeading >= 0 ? trueHeading : magHeading)),
    );
    const watch = compass;
    const stop = () => {
      turns.delete(own);
      if (turns.size || compass !== watch) return;
      compass = null;
      watch.then(
        (running) => running.remove(),
        () => undefined,
      );
    };
    await watch.catch((error) => {
      stop();
      throw error;
    });
    return stop;
  },
} satisfies Location;
