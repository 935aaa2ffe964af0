import { randomBytes } from 'node:crypto';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { tripsOf } from '../trips/trips';

export interface TripVideo {
  id: number;
  trip_id: number;
  /** With which the app that has recorded it hands it over. */
  token: string;
  /** Whoever knows it may put the files there. */
  upload: string;
  /** Whoever knows it may have the files. */
  link: string;
  /** 1 once its traveller has made a public link to it. */
  is_shared: number;
  seconds: number | null;
  completed_at: number | null;
}

export type VideoPart = 'video' | 'thumbnail';

const secret = () => randomBytes(16).toString('hex');

tripTables.add('trip_videos').add('trip_video_files');

/** The films of trips that travellers have recorded. */
export const videosOf = stateOf((backend: Backend) => {
  const { database, now } = backend;
  database.run(`CREATE TABLE IF NOT EXISTS trip_videos (id INTEGER PRIMARY KEY, trip_id INTEGER,
    client_key TEXT, token TEXT, upload TEXT, link TEXT, is_shared INTEGER, seconds INTEGER,
    completed_at INTEGER)`);
  database.run(`CREATE TABLE IF NOT EXISTS trip_video_files (trip_id INTEGER, video_id INTEGER,
    part TEXT, data TEXT, PRIMARY KEY (video_id, part))`);
  const one = (field: 'id' | 'upload' | 'link', value: string | number) =>
    database.get<TripVideo>(`SELECT * FROM trip_videos WHERE ${field} = ?`, value);

  return {
    get: (id: number) => one('id', id),
    byUpload: (upload: string) => one('upload', upload),

    /** What isn't finished is nobody's to watch. */
    byLink(link: string): TripVideo | undefined {
      const video = one('link', link);
      return video?.completed_at ? video : undefined;
    },

    /** The newest finished one. */
    ofTrip: (tripId: number) =>
      database.get<TripVideo>(
        'SELECT * FROM trip_videos WHERE trip_id = ? AND completed_at > 0 ORDER BY id DESC',
        tripId,
      ),

    /** One recording has one video, however often the app asks for it. */
    open(tripId: number, clientKey: string): TripVideo {
      const known =
        clientKey &&
        database.get<TripVideo>(
          'SELECT * FROM trip_videos WHERE trip_id = ? AND client_key = ?',
          tripId,
          clientKey,
        );
      if (known) return known;
      const id = database.newId();
      database.run(
        'INSERT INTO trip_videos VALUES (?, ?, ?, ?, ?, ?, 0, NULL, NULL)',
        ...[id, tripId, clientKey || null, secret(), secret(), secret()],
      );
      return one('id', id)!;
    },

    complete({ id }: TripVideo, seconds: number): void {
      database.run(
        'UPDATE trip_videos SET seconds = ?, completed_at = ? WHERE id = ? AND completed_at IS NULL',
        ...[seconds, now(), id],
      );
    },

    /** Whether friends may watch it, by its own link or with the whole trip. */
    isPublic: ({ trip_id, is_shared }: TripVideo): boolean =>
      is_shared === 1 || !!tripsOf(backend).get(trip_id)?.shareToken,

    share({ id }: TripVideo): TripVideo {
      database.run('UPDATE trip_videos SET is_shared = 1 WHERE id = ?', id);
      return one('id', id)!;
    },

    /** Whoever was given a film of the trip can't watch it any more. */
    closeLinks: (tripId: number) =>
      database.run(
        'UPDATE trip_videos SET link = lower(hex(randomblob(16))), is_shared = 0 WHERE trip_id = ?',
        tripId,
      ),

    keep({ id, trip_id }: TripVideo, part: VideoPart, data: Buffer): void {
      const row = [trip_id, id, part, data.toString('base64')];
      database.run('INSERT OR REPLACE INTO trip_video_files VALUES (?, ?, ?, ?)', ...row);
    },

    has: ({ id }: TripVideo, part: VideoPart): boolean =>
      !!database.get('SELECT 1 FROM trip_video_files WHERE video_id = ? AND part = ?', id, part),

    file({ id }: TripVideo, part: VideoPart): Buffer | null {
      const row = database.get<{ data: string }>(
        'SELECT data FROM trip_video_files WHERE video_id = ? AND part = ?',
        ...[id, part],
      );
      return row ? Buffer.from(row.data, 'base64') : null;
    },
  };
});
