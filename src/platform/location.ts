import * as Expo from 'expo-location';

import type { Location, Position } from './location.types';
import { systemPosition, watchSystemPosition } from './systemLocation';

const point = ({ coords, timestamp }: Expo.LocationObject): Position => ({
  latitude: coords.latitude,
  longitude: coords.longitude,
  accuracy: coords.accuracy,
  speed: coords.speed,
  timestamp,
});

const within = <T>(ms: number, work: Promise<T>): Promise<T | null> =>
  Promise.race([work, new Promise<null>((done) => setTimeout(() => done(null), ms))]);

export const location = {
  permission: async () => (await Expo.getForegroundPermissionsAsync()).status,
  askPermission: async () => (await Expo.requestForegroundPermissionsAsync()).granted,
  async current({ high = false, timeoutMs = 15_000 } = {}) {
    const accuracy = high ? Expo.Accuracy.High : Expo.Accuracy.Balanced;
    const fix = Expo.getCurrentPositionAsync({ accuracy }).then(point, () =>
      systemPosition(timeoutMs),
    );
    return within(timeoutMs, fix);
  },
  async lastKnown(maxAge) {
    const last = await Expo.getLastKnownPositionAsync({ maxAge }).catch(() => null);
    return last && point(last);
  },
  async watch({ everyMs, everyMetres, high }, listener) {
    const accuracy = high ? Expo.Accuracy.BestForNavigation : Expo.Accuracy.Balanced;
    try {
      const watch = await Expo.watchPositionAsync(
        { accuracy, timeInterval: everyMs, distanceInterval: everyMetres },
        (at) => listener(point(at)),
      );
      return () => watch.remove();
    } catch {
      return watchSystemPosition(everyMetres, listener);
    }
  },
  async watchHeading(listener) {
    const watch = await Expo.watchHeadingAsync((h) =>
      listener(h.trueHeading >= 0 ? h.trueHeading : h.magHeading),
    );
    return () => watch.remove();
  },
} satisfies Location;
