/*
 * Keeps pins and their photos in two database tables and hands them out in the shape the app
 * reads. Fields that are never searched lie in a JSON doc column, while ids, keys and the removed
 * flag have columns of their own. Adding writes a row, and reading merges the doc with the columns
 * again. Removal only sets a flag and empties content, so the lookups by client key can tell a
 * removed entry from one that never was. Photos are stored apart from pins and read afresh
 * whenever a pin is built from its row.
 */
import { randomBytes } from 'node:crypto';
import type { SentPin, SentPinPhoto } from '../../src/records/pin';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';

/** How long a new photo is looked at. */
const REVIEW_MS = 4000;

interface PinRow {
  id: number;
  day_id: number;
  client_key: string;
  removed: number;
  doc: string;
}

interface PhotoRow {
  id: number;
  pin_id: number;
  client_key: string;
  /** Nobody finds its picture who wasn't told. */
  secret: string;
  /**
   * A reading of now(), compared with REVIEW_MS later to work out the status.
   */
  added: number;
  removed: number;
  doc: string;
  image: string;
}

type NewPin = Omit<SentPin, 'id' | 'client_key' | 'photos' | 'removed_photos_count' | 'created_at'>;
type NewPhoto = Pick<SentPinPhoto, 'width' | 'height' | 'taken_at'>;

const TABLES = [
  // What was removed stays as an empty row: a request that comes late must not bring it back.
  `CREATE TABLE IF NOT EXISTS pins (
    id INTEGER PRIMARY KEY, day_id INTEGER NOT NULL, client_key TEXT NOT NULL,
    removed INTEGER NOT NULL DEFAULT 0, doc TEXT NOT NULL, UNIQUE (day_id, client_key))`,
  `CREATE TABLE IF NOT EXISTS pin_photos (
    id INTEGER PRIMARY KEY, pin_id INTEGER NOT NULL, client_key TEXT NOT NULL, secret TEXT NOT NULL,
    added INTEGER NOT NULL, removed INTEGER NOT NULL DEFAULT 0, doc TEXT NOT NULL,
    image TEXT NOT NULL, UNIQUE (pin_id, client_key))`,
  'CREATE INDEX IF NOT EXISTS pin_photos_by_secret ON pin_photos (secret)',
];

export const pinsOf = stateOf(openPins);

function openPins({ database, now }: Backend) {
  // Runs whenever the state is opened; IF NOT EXISTS leaves tables that are already there
  // untouched.
  for (const table of TABLES) database.run(table);

  // The status is not stored but worked out at each read. A photo added at 10000 is pending at
  // 13999 and approved from 14000 on, without any write.
  const photoOf = ({ id, client_key, secret, added, doc }: PhotoRow): SentPinPhoto => {
    const address = `/pictures/pin/${secret}.jpg`;
    return {
      ...(JSON.parse(doc) as NewPhoto & { created_at: string }),
      id,
      client_key,
      status: now() - added < REVIEW_MS ? 'pending' : 'approved',
      display_url: address,
      thumb_url: address,
    };
  };
  // The columns come after the doc, so they win if both hold the same name.
  const pinOf = ({ id, client_key, doc }: PinRow): SentPin => ({
    ...(JSON.parse(doc) as NewPin & Pick<SentPin, 'removed_photos_count' | 'created_at'>),
    id,
    client_key,
    photos: database
      .all<PhotoRow>('SELECT * FROM pin_photos WHERE pin_id = ? AND removed = 0 ORDER BY id', id)
      .map(photoOf),
  });

  return {
    ofDay: (dayId: number): SentPin[] =>
      database
        .all<PinRow>('SELECT * FROM pins WHERE day_id = ? AND removed = 0 ORDER BY id', dayId)
        .map(pinOf),

    /** Also finds a pin that was removed; that one is null. Undefined: there never was one. */
    byKey(dayId: number, clientKey: string): SentPin | null | undefined {
      const row = database.get<PinRow>(
        'SELECT * FROM pins WHERE day_id = ? AND client_key = ?',
        dayId,
        clientKey,
      );
      // A missing row passes through as undefined; a removed one must not reach pinOf, as its doc
      // is only '{}'.
      return row && (row.removed ? null : pinOf(row));
    },

    // The key must be new for this day: UNIQUE also counts removed rows, so a second insert fails.
    // byKey tells beforehand.
    add(dayId: number, clientKey: string, pin: NewPin): SentPin {
      const id = database.newId();
      const doc = { ...pin, removed_photos_count: 0, created_at: database.stamp() };
      database.run(
        'INSERT INTO pins (id, day_id, client_key, doc) VALUES (?, ?, ?, ?)',
        id,
        dayId,
        clientKey,
        JSON.stringify(doc),
      );
      return { ...doc, id, client_key: clientKey, photos: [] };
    },

    change(pin: SentPin, fields: Partial<Pick<SentPin, 'note' | 'removed_photos_count'>>): SentPin {
      // What has its own column or table is taken out, so the doc keeps only what add put there,
      // with the new fields over the old.
      const { id, client_key: _key, photos: _photos, ...doc } = { ...pin, ...fields };
      database.run('UPDATE pins SET doc = ? WHERE id = ?', JSON.stringify(doc), id);
      return { ...pin, ...fields };
    },

    remove: ({ id }: SentPin) =>
      database.together(() => {
        // The row and its client_key stay, which keeps the key taken.
        database.run("UPDATE pins SET removed = 1, doc = '{}' WHERE id = ?", id);
        database.run("UPDATE pin_photos SET removed = 1, image = '' WHERE pin_id = ?", id);
      }),

    /** Null when it was removed, undefined when there never was one. */
    photoByKey({ id }: SentPin, clientKey: string): SentPinPhoto | null | undefined {
      const row = database.get<PhotoRow>(
        'SELECT * FROM pin_photos WHERE pin_id = ? AND client_key = ?',
        id,
        clientKey,
      );
      return row && (row.removed ? null : photoOf(row));
    },

    addPhoto(pin: SentPin, clientKey: string, photo: NewPhoto, image: Buffer): SentPinPhoto {
      // The order of these properties must be that of the columns in pin_photos: the insert below
      // names no columns and takes Object.values as they come.
      const row: PhotoRow = {
        id: database.newId(),
        pin_id: pin.id,
        client_key: clientKey,
        secret: randomBytes(16).toString('hex'),
        added: now(),
        removed: 0,
        doc: JSON.stringify({ ...photo, created_at: database.stamp() }),
        image: image.toString('base64'),
      };
      database.run(
        'INSERT INTO pin_photos VALUES (?, ?, ?, ?, ?, ?, ?, ?)',
        ...(Object.values(row) as (string | number)[]),
      );
      return photoOf(row);
    },

    // Leaves the pin's removed_photos_count alone; that is written through change.
    removePhoto: (photoId: number) =>
      database.run("UPDATE pin_photos SET removed = 1, image = '' WHERE id = ?", photoId),

    image(secret: string): Buffer | null {
      // Without the test for removed, a removed photo would give an empty buffer instead of null.
      const row = database.get<PhotoRow>(
        'SELECT * FROM pin_photos WHERE secret = ? AND removed = 0',
        secret,
      );
      return row ? Buffer.from(row.image, 'base64') : null;
    },
  };
}
