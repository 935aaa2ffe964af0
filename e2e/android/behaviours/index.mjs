// What stands behind the native modules. Each subject gives the methods of its modules by name, and what
// can be done to the phone outside the app: that is `phone.steering`, named as in the browser form. A
// method that stands nowhere here answers null.
import { randomUUID } from 'node:crypto';
import accounts from './accounts.mjs';
import database from './database.mjs';
import device from './device.mjs';
import files from './files.mjs';
import films from './films.mjs';
import { createFront } from './front.mjs';
import maps from './maps.mjs';
import { createNetwork } from './network.mjs';
import notices from './notices.mjs';
import payments from './payments.mjs';
import pictures from './pictures.mjs';
import places from './places.mjs';
import reading from './reading.mjs';
import requests from './requests.mjs';
import sharing from './sharing.mjs';
import sockets from './sockets.mjs';
import speech from './speech.mjs';
import { createStorage } from './storage.mjs';

const SUBJECTS = [
  ...[accounts, database, device, files, films, maps, notices, payments],
  ...[pictures, places, reading, requests, sharing, sockets, speech],
];

/** `timers` always run. Those that come back are for the app, and stand still behind another one. */
export function createBehaviours(given) {
  const { phone, tell, timers } = given;
  const storage = createStorage(given.folder);
  /** Sends an event of an Expo module, as late as the phone's bridge does. */
  const sender = (name) => (event, body) =>
    void timers.setTimeout(() => phone.expo.modules[name].emit(event, body), 1);
  const front = createFront(given);
  const network = createNetwork(given);
  const world = { ...given, storage, sender, front, network };
  const subjects = [storage, front, network, ...SUBJECTS.map((subject) => subject(world))];
  const all = (part) => Object.assign({}, ...subjects.map((subject) => subject[part]));
  phone.steering = all('steering');
  return {
    turbo: all('turbo'),
    expo: all('expo'),
    hybrid: all('hybrid'),
    timers: front.timers,
    core: {
      expoModulesCoreVersion: phone.versions['expo-modules-core'],
      cacheDir: `${storage.addressOf(storage.cache)}/`,
      documentsDir: `${storage.addressOf(storage.documents)}/`,
      uuidv4: () => randomUUID(),
      reloadAppAsync: async () => tell('reload', 'the app wants to start anew'),
      installOnUIRuntime() {},
    },
  };
}
