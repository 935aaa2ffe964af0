import { join } from 'node:path';

import { dice, mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import type { UploadRequest } from '@/platform/files/files.types';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';
import type { User } from '@/records/user';

import { openDatabase } from '../../../server/core/database';
import { freshFolder, openPhone, startTestServer } from '../../../server/testing/phone';

/** `FROM=149 STORMS=1` plays one of them again. */
const FIRST = Number(process.env.FROM ?? 1);
const STORMS = Number(process.env.STORMS ?? 6);
const STEPS = 30;

function loadApp() {
  const { session } =
    jest.requireActual<typeof import('@/core/session/session')>('@/core/session/session');
  jest.requireActual<typeof import('../start')>('../start').startFilm();
  const { keepVideo } = jest.requireActual<typeof import('./videoOutbox')>('./videoOutbox');
  return { session, keepVideo };
}

let end = async () => {};
afterEach(() => end());

test.each(Array.from({ length: STORMS }, (_, i) => FIRST + i))(
  'whatever happens to phone and backend, each film becomes one video of its own trip: storm %i',
  async (seed) => {
    jest.spyOn(console, 'warn').mockImplementation();
    const roll = dice(seed);
    const data = freshFolder();
    const server = await startTestServer({ data });
    const backend = openPhone(server.origin);
    const sample = async (name: string) =>
      (await backend.post('/dev/sample', { name })) as { token: string; user: User };
    const people = [await sample('maya'), await sample('layla')];
    const trips = new Map<number, number>();
    for (const { token, user } of people) {
      const list = await openPhone(server.origin, token).get(
        `/users/${user.id}/user_trip_preferences`,
      );
      trips.set(user.id, list.trips[0].id);
    }

    let online = true;
    const lost = () => Promise.reject(new TypeError('Network request failed'));
    const upload = async (request: UploadRequest) => {
      if (!online || roll() < 0.2) return lost();
      const status = await files.upload(request);
      return roll() < 0.2 ? lost() : status;
    };
    const phone = mortalPhone(server.origin, { kv, secrets, files: { ...files, upload } }, loadApp);
    const connect = (on: boolean) => {
      online = on;
      phone.connect(on);
    };
    end = async () => {
      await phone.end();
      await kv.removeMany(await kv.keys());
      await server.close();
    };
    const story: string[] = [`seed ${seed}`];

    let app = phone.start();
    await phone.until(app.session.start());
    let who = people[0];
    await phone.until(app.session.signIn(who.token, who.user));
    const restart = async () => {
      app = phone.start();
      await phone.until(app.session.start());
    };
    async function changeUser(): Promise<void> {
      await phone.until(app.session.signOut());
      who = people.find((one) => one !== who)!;
      who.token = (await sample(who === people[0] ? 'maya' : 'layla')).token;
      await phone.until(app.session.signIn(who.token, who.user));
    }

    /** What each film shows, its trip, and whether the app was killed before it was stored. */
    const films: { shows: string; trip: number; isCertain: boolean }[] = [];
    async function record(): Promise<void> {
      const film = {
        shows: `film ${films.length}`,
        trip: trips.get(who.user.id)!,
        isCertain: true,
      };
      films.push(film);
      const path = `${files.cache}${film.shows}.mp4`;
      await files.write(path, film.shows);
      const kept = app.keepVideo(path, {
        key: `key-${films.length}`,
        tripId: film.trip,
        userId: who.user.id,
        seconds: 9,
      });
      const killAfter = roll() < 0.2 ? Math.floor(roll() * 20) : Infinity;
      if (
        (await phone.until(
          kept.then(() => true),
          killAfter,
        )) !== null
      )
        return;
      film.isCertain = false;
      await restart();
    }
    const misbehave = (rule: object) =>
      backend.post('/dev/misbehave', { match: '/trip_videos', times: 1, ...rule });
    const events: Record<string, () => Promise<unknown>> = {
      record,
      offline: async () => connect(false),
      online: async () => connect(true),
      lose: () => misbehave({ loseAnswer: true }),
      refuse: () => misbehave({ refuse: true }),
      fail: () => misbehave({ status: [500, 503, 429, 408, 401][Math.floor(roll() * 5)] }),
      // The address of an upload is good for a while only.
      expire: () => misbehave({ match: '/videos/upload', status: 403 }),
      wait: () => clock.advance(roll() * 15 * 60_000),
      kill: restart,
      changeUser,
    };
    for (let step = 0; step < STEPS; step++) {
      const names = Object.keys(events);
      const name = roll() < 0.3 ? 'record' : names[Math.floor(roll() * names.length)];
      story.push(name);
      await events[name]();
      await phone.rest(Math.floor(roll() * 60));
    }

    await backend.call('DELETE', '/dev/misbehave');
    connect(true);
    for (let user = 0; user < 2; user++) {
      // Each upload may break off several times more, and waits a little longer each time.
      await phone.calm(90 * 60_000);
      await changeUser();
    }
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
