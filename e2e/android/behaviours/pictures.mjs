// Pictures that views show: files must be there, and addresses answer with a picture, which is kept.
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';
import { join } from 'node:path';

export default function pictures({ network, phone, storage }) {
  const loaded = new Set();
  const load = (url, headers) =>
    new Promise((done, fail) => {
      const answered = (answer) => {
        answer.resume();
        const type = answer.headers['content-type'] ?? '';
        if (answer.statusCode < 400 && type.startsWith('image')) done();
        else fail(new Error(`HTTP ${answer.statusCode} ${type}`));
      };
      network.open(url, { headers }, answered).on('error', fail).end();
    });
  phone.loadPicture = async ({ uri, headers = {} }) => {
    if (uri.startsWith('file:')) return void fs.readFileSync(storage.pathOf(uri));
    if (!uri.startsWith('http') || loaded.has(uri)) return;
    await load(uri, headers);
    loaded.add(uri);
  };
  const files = new WeakMap();
  const Context = {
    constructor(uri) {
      files.set(this, uri);
    },
    renderAsync() {
      const image = new phone.expo.modules.ExpoImageManipulator.Image();
      files.set(image, files.get(this));
      return image;
    },
    crop() {
      return this;
    },
    resize() {
      return this;
    },
  };
  const Image = {
    width: 800,
    height: 600,
    saveAsync() {
      const path = join(storage.cache, `${randomUUID()}.jpg`);
      fs.copyFileSync(storage.pathOf(files.get(this)), path);
      return { uri: storage.addressOf(path), width: 800, height: 600 };
    },
  };
  return {
    turbo: { ImageLoader: { getSize: async () => ({ width: 800, height: 600 }) } },
    expo: {
      ExpoImageManipulator: {
        manipulate: (uri) => new phone.expo.modules.ExpoImageManipulator.Context(uri),
        __classes: { Context, Image },
      },
    },
  };
}
