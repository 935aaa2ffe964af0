import { files } from '@/platform/files/files';
import type { KeyValueStore } from '@/platform/storage/kv.types';
import type { SentPin } from '@/records/pin';
import type { User } from '@/records/user';

import { openPhone } from '../../server/testing/phone';
import type { DayMapPin } from './pin.types';

interface Person {
  token: string;
  user: User;
}

interface Setting {
  roll: () => number;
  /** What has happened, for the message of a failure. */
  story: string[];
  people: Person[];
  origin: string;
  kv: KeyValueStore;
}

/** Killed apps and discarded queues leave open whether a thing is there: it may be, once. */
type Certainty = 'there' | 'gone' | 'open';

interface Thing {
  number: number;
  state: Certainty;
  key?: string | null;
}

interface EnteredPin extends Thing {
  owner: number;
  dayId: number;
  /** Any of them may be the present one. */
  notes: (string | null)[];
  formerNotes: (string | null)[];
  photos: Thing[];
}

type Row = { user_id?: number; client_key: string; icon_key?: string };

/** The app as it runs now: a restarted one has modules of its own. */
const app = () => ({
  ...jest.requireActual<typeof import('./store/changePins')>('./store/changePins'),
  ...jest.requireActual<typeof import('./store/dayPins')>('./store/dayPins'),
  ...jest.requireActual<typeof import('./store/pinPhotos')>('./store/pinPhotos'),
  ...jest.requireActual<typeof import('./store/pinSync')>('./store/pinSync'),
  ...jest.requireActual<typeof import('./photos/pickPinPhotos')>('./photos/pickPinPhotos'),
  ...jest.requireActual<typeof import('@/platform/pictures/photos.node')>(
    '@/platform/pictures/photos.node',
  ),
});

const SAMPLES = ['maya', 'layla'];

/** Pins and photos that travellers add, change and remove, and what must have become of them. */
export async function pinDeeds({ roll, story, people, origin, kv }: Setting) {
  const pick = <T>(list: readonly T[]): T => list[Math.floor(roll() * list.length)];
  const entered: EnteredPin[] = [];
  let last = 0;
  const days = new Map<number, number[]>();
  const otherPhones = new Map<number, ReturnType<typeof openPhone>>();
  for (const [i, { user }] of people.entries()) {
    const { token } = await openPhone(origin).post('/dev/sample', { name: SAMPLES[i] });
    const phone = openPhone(origin, token);
    otherPhones.set(user.id, phone);
    const list = await phone.get(`/users/${user.id}/user_trip_preferences`);
    const [{ id }] = list.user_trip_preferences ?? list.trips ?? list;
    const trip = await phone.get(`/users/${user.id}/user_trip_preferences/${id}`);
    days.set(
      user.id,
      trip.day_itineraries.slice(0, 2).map((day: { id: number }) => day.id),
    );
  }

  const pinOf = ({ icon_key }: Pick<DayMapPin, 'icon_key'>): EnteredPin =>
    entered.find(({ number }) => icon_key === `icon ${number}`)!;

  /** While it is under way its end is open; a refusal that the traveller hears of changes nothing. */
  async function risk(thing: Thing, state: Certainty, deed: () => Promise<unknown>) {
    const before = thing.state;
    thing.state = 'open';
    try {
      await deed();
      thing.state = state;
    } catch (error) {
      const { code } = error as { code?: string };
      story.push(`told: ${code ?? (error as Error).message}`);
      if (code) thing.state = before;
    }
  }

  async function shownPin(dayId: number, offlineFirst: boolean) {
    const { loadDayMapPins, mergeQueuedPhotos, queuedPhotosForDay } = app();
    const pins = await loadDayMapPins(dayId, { offlineFirst });
    const shown = pick(mergeQueuedPhotos(pins, await queuedPhotosForDay(dayId)));
    if (shown) pinOf(shown).key = shown.client_key;
    return shown;
  }

  async function add(owner: number, dayId: number, offlineFirst: boolean) {
    const number = ++last;
    const note = roll() < 0.5 ? `note ${number}` : null;
    const pin: EnteredPin = {
      number,
      owner,
      dayId,
      state: 'gone',
      notes: [note],
      formerNotes: [],
      photos: [],
    };
    entered.push(pin);
    const point = { latitude: 38 + roll(), longitude: -9 };
    await risk(pin, 'there', async () => {
      const made = await app().addDayMapPin(dayId, `icon ${number}`, point, { note, offlineFirst });
      pin.key = made.client_key;
    });
  }

  async function changeNote(dayId: number, offlineFirst: boolean) {
    const shown = await shownPin(dayId, offlineFirst);
    if (!shown) return;
    const pin = pinOf(shown);
    const note = `note ${++last}`;
    const before = pin.notes;
    pin.notes = [...before, note];
    try {
      await app().updateDayMapPinNote(dayId, shown, note);
      pin.notes = [note];
      pin.formerNotes.push(...before);
    } catch (error) {
      if ((error as { code?: string }).code === 'offline') pin.notes = before;
    }
  }

  async function remove(dayId: number, offlineFirst: boolean) {
    const shown = await shownPin(dayId, offlineFirst);
    if (!shown) return;
    const pin = pinOf(shown);
    // Its photos go first, and stay away when the removal of the pin is discarded.
    for (const photo of pin.photos) photo.state = 'open';
    await risk(pin, 'gone', () => app().removeDayMapPin(dayId, shown, { offlineFirst }));
  }

  async function addPhoto(dayId: number, offlineFirst: boolean) {
    const shown = await shownPin(dayId, offlineFirst);
    if (!shown) return;
    const { pickPinPhotos, queuePinPhotos, setAlbum, syncDayMapPins } = app();
    const uri = `${files.cache}album-${++last}`;
    await files.write(uri, '4000x3000');
    setAlbum([{ uri, width: 4000, height: 3000 }]);
    const photo: Thing = { number: last, state: 'gone' };
    const pin = pinOf(shown);
    pin.photos.push(photo);
    // Another phone has removed it, and this one doesn't know.
    if (pin.state === 'gone') pin.state = 'open';
    await risk(photo, 'there', async () => {
      const picked = await pickPinPhotos('library', 1);
      photo.key = picked[0].client_key;
      await queuePinPhotos(dayId, shown, picked);
    });
    void syncDayMapPins();
  }

  async function removePhoto(dayId: number, offlineFirst: boolean) {
    const shown = await shownPin(dayId, offlineFirst);
    const photo = shown?.photos?.length ? pick(shown.photos) : null;
    if (!photo) return;
    const thing = pinOf(shown).photos.find(({ key }) => key === photo.client_key)!;
    await risk(thing, 'gone', () => app().removePinPhoto(dayId, shown, photo));
  }

  /** What else happens to the day's pins, on a phone that is always online. */
  async function elsewhere(owner: number, dayId: number): Promise<void> {
    const phone = otherPhones.get(owner)!;
    const path = `/user_day_itineraries/${dayId}/map_pins`;
    const { pins } = await phone.get(path).catch(() => ({}));
    const known: SentPin | undefined = pick(pins ?? []);
    if (!known) return;
    const sent = async (method: string, to: string, body?: object) => {
      const { status } = await phone.call(method, `${path}/${known.id}${to}`, body);
      if (status >= 300) throw new Error(`status ${status}`);
    };
    const entry = pinOf(known);
    const photo = pick(known.photos);
    const chance = roll();
    if (chance < 0.4) {
      // A photo that waits here brings it back.
      const isSought = entry.photos.some(({ state }) => state !== 'gone');
      for (const one of entry.photos) one.state = 'open';
      return risk(entry, isSought ? 'open' : 'gone', () => sent('DELETE', ''));
    }
    if (chance < 0.7 && photo) {
      const thing = entry.photos.find(({ key }) => key === photo.client_key)!;
      return risk(thing, 'gone', () => sent('DELETE', `/photos/${photo.id}`));
    }
    const note = `note ${++last}`;
    entry.notes.push(note);
    return risk({ ...entry }, 'there', () => sent('PATCH', '', { map_pin: { note } }));
  }

  const rows = async (): Promise<Row[]> => {
    const names = (await kv.keys()).filter((key) => key.startsWith('@day_map_pin'));
    const lists = await kv.getMany(names);
    return lists.flatMap((list) => JSON.parse(list ?? '[]') as Row[]);
  };

  return {
    act({ user }: Person): Promise<void> {
      const dayId = pick(days.get(user.id)!);
      const offlineFirst = roll() < 0.2;
      const deeds = {
        add: () => add(user.id, dayId, offlineFirst),
        addPhoto: () => addPhoto(dayId, offlineFirst),
        changeNote: () => changeNote(dayId, offlineFirst),
        remove: () => remove(dayId, offlineFirst),
        removePhoto: () => removePhoto(dayId, offlineFirst),
        elsewhere: () => elsewhere(user.id, dayId),
      };
      const name = pick(['add', 'add', 'addPhoto', 'addPhoto', ...Object.keys(deeds)] as const);
      story.push(`${name} on ${dayId}${offlineFirst ? ' in offline mode' : ''}`);
      return deeds[name as keyof typeof deeds]();
    },

    /** At a sign-out, what still waits is sent once and then discarded. */
    async leave({ user }: Person): Promise<void> {
      const waiting = (await rows()).filter((row) => row.user_id === user.id);
      for (const { client_key, icon_key } of waiting)
        for (const pin of entered) {
          if (pin.key === client_key || icon_key === `icon ${pin.number}`) {
            pin.state = 'open';
            pin.notes.push(...pin.formerNotes);
          }
          for (const photo of pin.photos) if (photo.key === client_key) photo.state = 'open';
        }
    },

    async check({ token, user }: Person): Promise<void> {
      const { loadDayMapPins } = app();
      for (const dayId of days.get(user.id)!) {
        const { pins } = (await openPhone(origin, token).get(
          `/user_day_itineraries/${dayId}/map_pins.json`,
        )) as { pins: SentPin[] };
        const mine = entered.filter((pin) => pin.dayId === dayId);
        const expected = mine.filter(
          (pin) =>
            pin.state === 'there' ||
            (pin.state === 'open' && pins.some((one) => pinOf(one) === pin)),
        );
        // One that a photo has brought back stands behind those that came after it.
        const isBack = (pin: EnteredPin) =>
          pins.some((one) => pinOf(one) === pin && one.client_key?.endsWith(' again'));
        const inOrder = (list: EnteredPin[]) =>
          list.filter((pin) => !isBack(pin)).map(({ number }) => number);
        expect([story, pins.length, inOrder(pins.map(pinOf))]).toEqual([
          story,
          expected.length,
          inOrder(expected),
        ]);
        for (const pin of pins) {
          const { notes, photos } = pinOf(pin);
          expect([story, notes]).toEqual([story, expect.arrayContaining([pin.note])]);
          const keys = pin.photos.map(({ client_key }) => client_key);
          const wanted = photos.filter(
            ({ state, key }) => state === 'there' || (state === 'open' && keys.includes(key!)),
          );
          expect([story, pin.icon_key, keys]).toEqual([
            story,
            pin.icon_key,
            wanted.map(({ key }) => key),
          ]);
        }
        const seen = await loadDayMapPins(dayId);
        expect([story, seen.map(({ id }) => id)]).toEqual([story, pins.map(({ id }) => id)]);
      }
      expect([story, (await rows()).filter((row) => row.user_id === user.id)]).toEqual([story, []]);
    },
  };
}
