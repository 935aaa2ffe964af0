// Where the phone is, for an open app and for the task that goes on without it.
import { randomUUID } from 'node:crypto';
import { granted } from './granted.mjs';

const EVENT = 'TaskManager.executeTask';

export default function places({ front, phone, sender, storage, tell, timers }) {
  // This is the very object that the storage writes down at exit, so a task started in one run is
  // still there in the next, until `stopLocationUpdatesAsync` deletes it.
  const { tasks } = storage.kept;
  const says = sender('ExpoLocation');
  const runs = sender('ExpoTaskManager');
  // Lisbon's airport: no stop of a trip is so near that the app leads to it.
  phone.at = { latitude: 38.7742, longitude: -9.1342 };
  // Null while the phone has no place. Otherwise what the place names wins over the defaults: `{
  // latitude: 1, longitude: 2, course: 90 }` gives heading 90, with accuracy 8 and speed 0.
  const position = () => {
    if (!phone.at) return null;
    const { course: heading = 0, ...place } = phone.at;
    const coords = { accuracy: 8, altitude: 20, altitudeAccuracy: 5, speed: 0, heading, ...place };
    return { coords, timestamp: Date.now() };
  };

  const watches = new Set();
  /** Behind another app they are silent. */
  const tellWatches = () => {
    const location = phone.inFront && position();
    if (location) watches.forEach((watchId) => says('Expo.locationChanged', { watchId, location }));
  };
  // Tasks are looked up again here, because one may have been stopped between the setting of the
  // timer and its end. What begins here under `eventId` ends when the app hands the same id to
  // `notifyTaskFinishedAsync`.
  function runTask(taskName) {
    if (!(taskName in tasks) || !phone.at) return;
    const eventId = randomUUID();
    front.begin(eventId);
    const executionInfo = { eventId, taskName, appState: phone.state };
    const event = { data: { locations: [position()] }, error: null, executionInfo };
    // It waits for an app that is still starting.
    const deliver = () => {
      // Without a listener the event would be lost, so it is tried again each second. The place
      // and app state in it remain those of the moment when `runTask` was called.
      if (phone.expo.modules.ExpoTaskManager.listenerCount(EVENT)) runs(EVENT, event);
      else timers.setTimeout(deliver, 1000);
    };
    timers.setTimeout(deliver, 1);
  }
  const tellAll = () => {
    tellWatches();
    Object.keys(tasks).forEach(runTask);
  };
  front.onChange(tellWatches);
  // Behind other apps the system starts this one only for its tasks.
  if (!phone.inFront) timers.setTimeout(tellAll, 1);

  return {
    steering: {
      // With null the phone loses its place: watches and tasks then hear nothing, and
      // `getCurrentPositionAsync` throws. While the app is starting, the place is only noted.
      position(place) {
        phone.at = place;
        if (!front.isStarting()) tellAll();
      },
    },
    expo: {
      ExpoLocation: {
        getForegroundPermissionsAsync: granted,
        requestForegroundPermissionsAsync: granted,
        hasServicesEnabledAsync: () => true,
        getLastKnownPositionAsync: position,
        getCurrentPositionAsync() {
          if (!phone.at) throw new Error('Current location is unavailable');
          return position();
        },
        watchPositionImplAsync(id) {
          watches.add(id);
          // Tells every watch, not just the new one, so older ones may hear the same place twice.
          timers.setTimeout(tellWatches, 20);
        },
        watchDeviceHeading(watchId) {
          const heading = { trueHeading: 10, magHeading: 10, accuracy: 3 };
          says('Expo.headingChanged', { watchId, heading });
        },
        removeWatchAsync: (id) => void watches.delete(id),
        hasStartedLocationUpdatesAsync: (name) => name in tasks,
        startLocationUpdatesAsync(name, options) {
          if (!phone.inFront)
            throw new Error('Foreground service cannot be started from the background');
          // Must be entered before the timer runs out, as `runTask` passes over names that are not
          // in `tasks`.
          tasks[name] = options;
          tell('task', `started ${name}`);
          timers.setTimeout(runTask, 20, name);
        },
        stopLocationUpdatesAsync(name) {
          if (!(name in tasks)) throw new Error(`Task '${name}' not found`);
          delete tasks[name];
          tell('task', `stopped ${name}`);
        },
      },
      ExpoTaskManager: {
        EVENT_NAME: EVENT,
        notifyTaskFinishedAsync: (name, { eventId }) => void front.end(eventId),
      },
    },
  };
}
