// expo-file-system, on the folder that is the phone's storage.
import { Buffer } from 'node:buffer';
import { createHash } from 'node:crypto';
import fs from 'node:fs';
import { basename, dirname, join } from 'node:path';
import { createDownloads } from './downloads.mjs';

const FREE_BYTES = 20 * 2 ** 30;

/**
 * Gives undefined for a missing path instead of throwing, which the callers below rely on.
 */
const stat = (path) => fs.statSync(path, { throwIfNoEntry: false });
/**
 * A missing path counts as 0. Folders are summed all the way down: a file of 100 bytes beside a
 * subfolder holding 50 gives 150.
 */
const sizeOf = (path) => {
  const found = stat(path);
  if (!found?.isDirectory()) return found?.size ?? 0;
  return fs.readdirSync(path).reduce((sum, name) => sum + sizeOf(join(path, name)), 0);
};

export default function files(world) {
  const { phone, storage } = world;
  const { addressOf, pathOf } = storage;
  // Where each file or folder object points now. `move` changes the entry, so a path must be
  // looked up on each call and not remembered.
  const addresses = new WeakMap();
  const pathIn = (place) => pathOf(addresses.get(place));
  // Looked up on each call, because the class is built from the definitions that this function
  // returns.
  const isFolder = (place) => place instanceof phone.expo.modules.FileSystem.FileSystemDirectory;

  /** The path of a file or a folder, which must not be the other. */
  function checked(place) {
    const path = pathIn(place);
    const found = stat(path);
    // A path with nothing there passes, so `create` and `write` can use this check too.
    if (found && found.isDirectory() !== isFolder(place))
      throw new Error(`A ${isFolder(place) ? 'file' : 'folder'} with the same name already exists`);
    return path;
  }
  /** Where something arrives. What is there already goes first, even if nothing comes in the end. */
  function targetOf(from, to, options) {
    // Both ends are checked before anything is removed.
    const [source, path] = [checked(from), checked(to)];
    if (isFolder(from) && !isFolder(to))
      throw new Error('Unable to copy or move a folder to a file');
    // A file sent to a folder always lands inside it. A folder lands inside an existing folder but
    // takes the place of a missing one: /a copied to /b becomes /b/a if /b exists, else /b itself.
    const goesInto = isFolder(to) && (!isFolder(from) || fs.existsSync(path));
    // What must exist is the folder that will hold the target: `path` when going into it,
    // otherwise its parent.
    if (!fs.existsSync(goesInto ? path : dirname(path)))
      throw new Error('The destination path does not exist');
    const target = goesInto ? join(path, basename(source)) : path;
    if (fs.existsSync(target) && !options?.overwrite) throw new Error('Destination already exists');
    // Only reached with nothing there or with `overwrite`. Clearing first keeps an old folder's
    // contents from mixing with the new ones.
    fs.rmSync(target, { recursive: true, force: true });
    return target;
  }
  const place = {
    constructor(address) {
      addresses.set(this, address);
    },
    exists() {
      // A missing path gives undefined, which equals neither true nor false. So this is false both
      // for nothing there and for the other kind of thing.
      return stat(pathIn(this))?.isDirectory() === isFolder(this);
    },
    delete() {
      // Without `force`, deleting what isn't there throws.
      fs.rmSync(pathIn(this), { recursive: true });
    },
    move(to, options) {
      const target = targetOf(this, to, options);
      fs.renameSync(pathIn(this), target);
      // Comes after the rename, which still needs the old address. From here on the same object
      // stands for the new place.
      addresses.set(this, addressOf(target));
    },
    copy(to, options) {
      const target = targetOf(this, to, options);
      // What another app sends bit by bit is taken for an empty file.
      if (addresses.get(this).startsWith('content:')) fs.writeFileSync(target, '');
      else fs.cpSync(pathIn(this), target, { recursive: true });
    },
  };

  const FileSystemFile = {
    ...place,
    // A file's address never ends in the slash that a folder's address always has.
    uri() {
      return addresses.get(this).replace(/\/$/, '');
    },
    // Text is decoded by its encoding, so 'base64' writes the raw bytes. For a view into a larger
    // buffer only its own part is written.
    write(content, options) {
      const bytes =
        typeof content === 'string'
          ? Buffer.from(content, options?.encoding ?? 'utf8')
          : Buffer.from(content.buffer, content.byteOffset, content.byteLength);
      fs.writeFileSync(checked(this), bytes, { flag: options?.append ? 'a' : 'w' });
    },
    text() {
      return fs.readFileSync(checked(this), 'utf8');
    },
    bytes() {
      // Copies into a plain Uint8Array, since Node's Buffer is a subclass with methods of its own.
      return new Uint8Array(fs.readFileSync(checked(this)));
    },
    base64() {
      return fs.readFileSync(checked(this), 'base64');
    },
    size() {
      // null means that nothing is there; an empty file gives 0.
      return stat(pathIn(this))?.size ?? null;
    },
    open(mode) {
      return new phone.expo.modules.FileSystem.FileSystemFileHandle(this, mode);
    },
  };
  const handles = new WeakMap();
  const FileSystemFileHandle = {
    constructor(file) {
      handles.set(this, fs.openSync(pathIn(file)));
    },
    // Each read goes on where the last one stopped. Of a file of 10 bytes, reads of 4 give 4, 4, 2
    // and then 0 bytes, so an empty array marks the end.
    readBytes(count) {
      const buffer = Buffer.alloc(count);
      return new Uint8Array(buffer.subarray(0, fs.readSync(handles.get(this), buffer)));
    },
    close() {
      fs.closeSync(handles.get(this));
    },
  };
  const FileSystemDirectory = {
    ...place,
    uri() {
      return addresses.get(this).replace(/\/?$/, '/');
    },
    create(options) {
      const path = checked(this);
      // `idempotent` forgives an existing folder only; a file at that path has already thrown in
      // `checked`.
      if (fs.existsSync(path) && options?.idempotent) return;
      if (fs.existsSync(path)) throw new Error('Unable to create directory: it already exists');
      // Without `intermediates` the parent must exist, or this throws.
      fs.mkdirSync(path, { recursive: options?.intermediates });
    },
    size() {
      return sizeOf(checked(this));
    },
    listAsRecords() {
      const path = checked(this);
      if (!fs.existsSync(path)) return [];
      return fs.readdirSync(path, { withFileTypes: true }).map((one) => {
        const isDirectory = one.isDirectory();
        // The closing slash marks a folder in the address as well.
        return { isDirectory, uri: addressOf(join(path, one.name)) + (isDirectory ? '/' : '') };
      });
    },
  };
  const hash = async (path, kind) => createHash(kind).update(fs.readFileSync(path)).digest('hex');
  const own = { FileSystemFile, FileSystemFileHandle, FileSystemDirectory };
  return {
    turbo: { ReactNativeFs: { hash } },
    expo: {
      ExponentFileSystem: { getFreeDiskStorageAsync: () => FREE_BYTES },
      FileSystem: {
        documentDirectory: `${addressOf(storage.documents)}/`,
        cacheDirectory: `${addressOf(storage.cache)}/`,
        // Other schemes throw. A missing path is no error: `exists` is false and `isDirectory`
        // null.
        info(address) {
          if (!address.startsWith('file:')) throw new Error('URI scheme is not "file"');
          const found = stat(pathOf(address));
          return { exists: Boolean(found), isDirectory: found?.isDirectory() ?? null };
        },
        __classes: { ...own, ...createDownloads(world) },
      },
    },
  };
}
