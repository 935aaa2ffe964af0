// Pictures that views show: files must be there, and addresses answer with a picture, which is kept.
import fs from 'node:fs';

/** Of every picture. */
const SIZE = { width: 800, height: 600 };

export default function pictures({ network, phone, storage }) {
  // Holds only addresses that answered with a picture, so these are not fetched again, while one
  // that failed is asked anew the next time.
  const loaded = new Set();
  phone.loadPicture = async ({ uri, headers = {} }) => {
    // The content is dropped. Reading is the test: a missing file makes it throw, and the caller's
    // promise is rejected.
    if (uri.startsWith('file:')) return void fs.readFileSync(storage.pathOf(uri));
    if (!uri.startsWith('http') || loaded.has(uri)) return;
    const answer = await network.ask(uri, { headers });
    // Status and type decide here, so the body is let run off unread instead of holding up its
    // connection.
    answer.resume();
    const type = answer.headers['content-type'] ?? '';
    if (answer.statusCode >= 400 || !type.startsWith('image'))
      throw new Error(`HTTP ${answer.statusCode} ${type}`);
    loaded.add(uri);
  };
  // Leads from a context or an image to its file. `renderAsync` passes the address on, and
  // `saveAsync` then copies those same bytes, whatever `crop` or `resize` were asked for.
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
    ...SIZE,
    saveAsync() {
      const content = fs.readFileSync(storage.pathOf(files.get(this)));
      return { uri: storage.make('.jpg', content, 'ImageManipulator'), ...SIZE };
    },
  };
  return {
    turbo: {
      ImageLoader: {
        async getSize(uri) {
          await phone.loadPicture({ uri });
          return SIZE;
        },
      },
    },
    expo: {
      ExpoImageManipulator: {
        manipulate: (uri) => new phone.expo.modules.ExpoImageManipulator.Context(uri),
        __classes: { Context, Image },
      },
      PhotoPixels: { read: () => new Uint8Array(4 * SIZE.width * SIZE.height) },
    },
  };
}
