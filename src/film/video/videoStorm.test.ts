import { join } from 'node:path';

import { testStorms } from '@/core/outbox/storm.testkit';
import { files } from '@/platform/files/files';
import type { UploadRequest } from '@/platform/files/files.types';

import { openDatabase } from '../../../server/core/database';
import { openPhone } from '../../../server/testing/phone';

const load = jest.requireActual;

testStorms(
  'whatever happens to phone and backend, each film becomes one video of its own trip',
  {
    load() {
      load<typeof import('../start')>('../start').startFilm();
      return load<typeof import('./videoOutbox')>('./videoOutbox');
    },
    calls: '/trip_videos',
    steps: 30,
  },
  async (storm) => {
    const { roll, story, data } = storm;
    const trips = new Map<number, number>();
    for (const { token, user } of storm.people) {
      const list = await openPhone(storm.origin, token).get(
        `/users/${user.id}/user_trip_preferences`,
      );
      trips.set(user.id, list.trips[0].id);
    }
    const lost = () => Promise.reject(new TypeError('Network request failed'));
    const upload = async (request: UploadRequest) => {
      if (!storm.phone.isOnline() || roll() < 0.2) return lost();
      const status = await files.upload(request);
      return roll() < 0.2 ? lost() : status;
    };
    await storm.begin({ files: { ...files, upload } });

    /** What each film shows, its trip, and whether the app was killed before it was stored. */
    const films: { shows: string; trip: number; isCertain: boolean }[] = [];
    async function record(): Promise<void> {
      const { user } = storm.who;
      const film = { shows: `film ${films.length}`, trip: trips.get(user.id)!, isCertain: true };
      films.push(film);
      const path = `${files.cache}${film.shows}.mp4`;
      await files.write(path, film.shows);
      const kept = storm.app.keepVideo(path, {
        key: `key-${films.length}`,
        tripId: film.trip,
        userId: user.id,
        seconds: 9,
      });
      film.isCertain = await storm.survives(kept, 20);
    }
    const events = {
      ...storm.trouble,
      record,
      // The address of an upload is good for a while only.
      expire: () => storm.misbehave({ match: '/videos/upload', status: 403 }),
    };
    await storm.rage(events, ['record'], 0.3);
    // Each upload may break off several times more, and waits a little longer each time.
    await storm.settle(90 * 60_000);

    const database = openDatabase(join(data, 'velmora.db'), Date.now);
    const found = database.all<{ trip: number; data: string }>(
      `SELECT trip_videos.trip_id AS trip, data FROM trip_videos
       JOIN trip_video_files ON video_id = id AND part = 'video' WHERE completed_at > 0`,
    );
    database.close();
    const shown = found.map((row) => `${row.trip}: ${Buffer.from(row.data, 'base64')}`);
    const nameOf = ({ trip, shows }: (typeof films)[0]) => `${trip}: ${shows}`;
    const open = films.filter(({ isCertain }) => !isCertain).map(nameOf);
    expect({ story, shown: shown.filter((name) => !open.includes(name)).sort() }).toEqual({
      story,
      shown: films
        .filter(({ isCertain }) => isCertain)
        .map(nameOf)
        .sort(),
    });
    expect(new Set(shown).size).toBe(shown.length);
    const left = `${files.documents}trip_videos`;
    expect((await files.info(left)).exists ? await files.list(left) : []).toEqual([]);
  },
);
