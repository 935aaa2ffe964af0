import {
  FAMILIES,
  type FamilyKey,
  type FolderName,
  FOLDERS,
  type Owner,
  VALUES,
  type ValueKey,
} from '@/core/tools/owners';
import type { Files } from '@/platform/files/files.types';
import type { KeyValueStore } from '@/platform/storage/kv.types';
import type { SecretStore } from '@/platform/storage/secrets.types';
import type { User } from '@/records/user';

export const ann: User = { id: 1 };
export const rome = { id: 501, name: 'Rome' };
export const oslo = { id: 502, name: 'Oslo' };
type Trip = typeof rome;

const both = <T>(of: (trip: Trip) => T): T[] => [rome, oslo].map(of);
const byId = <T>(of: (trip: Trip) => T) => Object.fromEntries(both((trip) => [trip.id, of(trip)]));
const byKey = <T>(of: (trip: Trip) => T) =>
  Object.fromEntries(both((trip) => [`user_trip:${trip.id}`, of(trip)]));
const later = Date.now() + 3_600_000;
const waiting = { attempts: 0, createdAt: 0, nextAttemptAt: later, next_attempt_at: later };
/** One thing of Ann's for each trip, and one of Ben's. */
const queue = <T extends object>(of: (trip: Trip) => T) => [
  ...both((trip) => ({ ...waiting, ...of(trip), userId: 1, user_id: 1 })),
  { ...waiting, ...of({ id: 900, name: 'Ben' }), userId: 2, user_id: 2 },
];
const dayOf = ({ id }: Trip) => 10 * id;

type Of<Table, Owner> = keyof {
  [K in keyof Table as Table[K] extends Owner ? K : never]: never;
};

/** What isn't the phone's own can't be left out. The compiler says this name to whoever stores more. */
type EachNeedsAnExampleHere<Key extends string, Example = unknown> = { [K in Key]: Example };

/** As Ann's phone has it after a while. */
const values: EachNeedsAnExampleHere<Of<typeof VALUES, 'account' | 'marked' | 'trips'>> = {
  '@atAttractionLastShownByDest': { 9: 'Ann' },
  audio_command_history: both(({ id, name }) => ({
    id: String(id % 100),
    timestamp: 0,
    text: 'Open my trip',
    success: true,
    command: 'NavigateToUserTripPreferenceOverview',
    reply: { text: `Opened ${name}`, link: { label: name, href: `/user-trip/${id}` } },
  })),
  featured_trips_cache: { trips: [] },
  group_translate_nickname: 'Ann',
  group_translate_used_joins: ['Ann'],
  my_trips_covers: byId(({ name }) => `${name}.jpg`),
  my_trips_listed: { userId: 1, trips: both((trip) => trip) },
  offline_trips_cache: 'Ann',
  plan_request: 'Ann',
  post_plan_seen_runs_v1: ['Ann'],
  price_watches: { userId: 1, list: { trackings: [{ id: 9, label: 'Ann' }] } },
  trip_readiness_cache_v1: { userId: 1, trips: both((trip) => trip) },
  trip_readiness_dismissed_checks_v1: both(({ id }) => `${id}:3d`),
  trip_readiness_notices_v1: both(({ id, name }) => ({
    id: `${id}:1d`,
    tripId: id,
    tripName: name,
    milestone: '1d',
    createdAt: 0,
    seen: false,
  })),
  leaves_once_sent: 'Ann',
  'trip_summary.signature.cache.v1': 'Ann',
  trips_in_planning_v1: [{ id: 9, name: 'Ann', userId: 1 }],
  unanswered_presses: { asked: { clientKey: 'Ann', at: 0 } },
  voice_downloads_v1: byId(({ id, name }) => ({
    historyId: String(id),
    createdAt: id,
    reply: {
      verdict: 'already_saved',
      command: 'DownloadTripOffline',
      target: { kind: 'trip', tripId: String(id), tripType: 'user_trip', userId: '1', name },
    },
  })),
  voice_planned_trips_v1: byId(({ id, name }) => ({
    historyId: String(id),
    phase: 'planned',
    tripId: 9,
    startedAt: id,
    query: name,
    label: name,
    name,
    href: `/user-trip/${id}`,
  })),

  '@custom_place_queue': queue((trip) => ({
    client_key: trip.name,
    tripId: trip.id,
    tripType: 'user_trip',
    request: { kind: 'remove', dayId: dayOf(trip), tripDayDestinationId: 1 },
  })),
  '@day_map_pin_delete_queue': queue((trip) => ({
    day_id: dayOf(trip),
    pin_id: trip.id,
    client_key: trip.name,
  })),
  '@day_map_pin_photo_dismiss_queue': queue((trip) => ({
    day_id: dayOf(trip),
    pin_ref: trip.name,
  })),
  '@day_map_pin_photo_queue': queue((trip) => ({
    day_id: dayOf(trip),
    client_key: trip.name,
    pin_id: 1,
    local_uri: trip.name,
  })),
  '@day_map_pin_queue': queue((trip) => ({
    day_id: dayOf(trip),
    client_key: trip.name,
    icon_key: 'cafe',
    note: trip.name,
  })),
  '@trip_expense_queue': queue((trip) => ({
    client_key: trip.name,
    tripId: trip.id,
    form: { category: 'food', amount: '5', currency: 'EUR', description: trip.name },
  })),
  '@trip_facts_queue': queue((trip) => ({
    client_key: trip.name,
    tripId: trip.id,
    facts: { name: trip.name },
  })),

  'departure:fired_alerts': ['Rome'],
  'departure:schedule': [{ id: 'Rome', tripId: rome.id, date: '2030-01-01', arrivesAt: 2e12 }],
  'live_activity:active_leg': { tripId: rome.id, tripName: 'Rome', route: {} },
  offline_image_cache_metadata: {
    images: byId(({ id, name }) => ({
      url: String(id),
      localPath: `${name}.jpg`,
      size: 1,
      tripId: id,
    })),
  },
  offline_map_packs_index: both(({ id, name }) => ({ tripId: id, packName: name, packIds: [] })),
  offline_road_graphs_index: byKey(({ id }) => ({ id, bytes: 1, savedAt: 0 })),
  trip_download_journal_v1: byKey(({ id, name }) => ({
    key: `user_trip:${id}`,
    tripId: id,
    tripType: 'user_trip',
    tripName: name,
    status: 'failed',
    progress: 5,
    startedAt: 4e12,
    updatedAt: 4e12,
  })),
};

/** Under which names they keep something for a trip. */
const names: EachNeedsAnExampleHere<
  Of<typeof FAMILIES, 'marked' | 'trips'>,
  (trip: Trip) => string
> = {
  ai_consent_accepted_: ({ id }) => (id === rome.id ? '1' : '2'),
  'cached_segments:': (trip) => `${trip.id}:${dayOf(trip)}`,
  'day_map_pins:': (trip) => String(dayOf(trip)),
  'normalized_directions:': (trip) => `${trip.id}:${dayOf(trip)}:x`,
  'offline_directions:': (trip) => `${trip.id}:${dayOf(trip)}`,
  offline_mode_: ({ id }) => `1_${id}_user_trip`,
};

interface Storage {
  kv: KeyValueStore;
  secrets: SecretStore;
  files: Files;
  folder: (name: FolderName) => string;
}

const families = Object.keys(FAMILIES) as FamilyKey[];
const folders = Object.keys(FOLDERS) as FolderName[];

function inFamily(key: FamilyKey): [string, unknown][] {
  const nameOf = (names as Partial<typeof names>)[key as keyof typeof names];
  const owner = FAMILIES[key];
  if (!nameOf && owner !== 'trip') return [[`${key}any`, 'kept']];
  return both((trip) => [
    key + (nameOf?.(trip) ?? trip.id),
    owner === 'marked' || [{ id: 1, note: trip.name }],
  ]);
}

export async function layAnnsThings({ kv, secrets, files, folder }: Storage): Promise<void> {
  const things = {
    ...Object.fromEntries(Object.keys(VALUES).map((key) => [key, 'kept'])),
    ...values,
    ...Object.fromEntries(families.flatMap(inFamily)),
    offline_data_owner: { id: 1, anonymous: false },
  };
  for (const [key, value] of Object.entries(things)) await kv.set(key, JSON.stringify(value));
  for (const name of folders) {
    await files.makeDirectory(folder(name));
    await files.write(`${folder(name)}/left.txt`, '');
  }
  await secrets.set('auth_token', 'token of Ann');
  await secrets.set('user_data', JSON.stringify(ann));
  await secrets.set('guest_id', 'of this phone');
  await secrets.set('guest_secret', 'of this phone');
}

const ownerOf = (key: string): Owner =>
  VALUES[key as ValueKey] ?? FAMILIES[families.find((family) => key.startsWith(family))!];

/** The keys and folders that are there. */
export async function thingsOn({ kv, files, folder }: Omit<Storage, 'secrets'>) {
  const found = (await kv.keys()).map((key) => ({ name: key, owner: ownerOf(key) }));
  for (const name of folders)
    if ((await files.info(`${folder(name)}/left.txt`)).exists)
      found.push({ name, owner: FOLDERS[name] });
  return found;
}

/** The app as it has just been started on a phone that is full of Ann's things. */
export async function annsPhone() {
  jest.resetModules();
  const load = jest.requireActual;
  const { kv } = load<typeof import('@/platform/storage/kv')>('@/platform/storage/kv');
  const { secrets } = load<typeof import('@/platform/storage/secrets')>(
    '@/platform/storage/secrets',
  );
  const { files } = load<typeof import('@/platform/files/files')>('@/platform/files/files');
  const { folder } = load<typeof import('@/core/tools/folder')>('@/core/tools/folder');
  const { clock } = load<typeof import('@/platform/clock/clock')>('@/platform/clock/clock');
  const { setNetwork } = load<typeof import('@/platform/network/network.node')>(
    '@/platform/network/network.node',
  );
  const storage = { kv, secrets, files, folder };
  await layAnnsThings(storage);
  setNetwork({ connected: false, reachable: false, wifi: false });

  const { startRooms } = load<typeof import('./startRooms')>('./startRooms');
  const { session } = load<typeof import('@/core/session/session')>('@/core/session/session');
  startRooms();
  return {
    kv,
    secrets,
    session,
    clock,
    setNetwork,
    load,
    left: () => thingsOn(storage),
  };
}
