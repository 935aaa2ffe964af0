// The phone's storage is a folder. What the system itself remembers of the app stands in it too.
import { randomUUID } from 'node:crypto';
import fs from 'node:fs';
import { basename, dirname, join } from 'node:path';
import process from 'node:process';

const OFFERED = 'content://com.other.app/';

/** Java refuses addresses with signs that browsers let pass. */
export function checkAddress(address) {
  const wrong = /[\s"<>\\^`{|}[\]]|%(?![\da-f]{2})/i.exec(address);
  if (wrong) throw new Error(`Illegal character in path at index ${wrong.index}: ${address}`);
}

export function createStorage(folder) {
  const [documents, cache, offered] = ['files', 'cache', 'offered'].map((name) => {
    fs.mkdirSync(join(folder, name), { recursive: true });
    return join(folder, name);
  });
  const file = join(folder, 'kept.json');
  const kept = {
    secrets: {},
    /** Notices by their names: those that wait for their time, and those to be seen. */
    waiting: {},
    shown: {},
    channels: {},
    tasks: {},
    maps: {},
    rtl: {},
    ...(fs.existsSync(file) && JSON.parse(fs.readFileSync(file, 'utf8'))),
  };
  process.on('exit', () => fs.writeFileSync(file, JSON.stringify(kept)));

  const addressOf = (path) => `file://${path.split('/').map(encodeURIComponent).join('/')}`;
  return {
    documents,
    cache,
    kept,
    addressOf,
    pathOf(address) {
      checkAddress(address);
      const path = decodeURIComponent(address);
      if (address.startsWith(OFFERED)) return join(offered, basename(path));
      if (!/^file:\/\/\/[^?#]*$/.test(address)) throw new Error(`No file has this URI: ${address}`);
      return path.slice('file://'.length);
    },
    /** A library lays a file into the cache, or into its own folder there. Answers its address. */
    make(ending, content, library = '') {
      const path = join(cache, library, randomUUID() + ending);
      fs.mkdirSync(dirname(path), { recursive: true });
      fs.writeFileSync(path, content);
      return addressOf(path);
    },
    /** Another app offers a file. */
    offer(name, content) {
      fs.writeFileSync(join(offered, name), content);
      return OFFERED + encodeURIComponent(name);
    },
  };
}
