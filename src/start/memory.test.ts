import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import type * as Stores from '@/core/tools/createStateStore';

import { annsPhone } from './annsPhone.testkit';

/** What stays in memory when another account signs in. All else has to be forgotten with its owner. */
const STAYS = [
  // What the phone itself can do, has loaded or is set to.
  /^(core|models|assistant|hearing|languages|speaking|maps)\//,
  'companion/alarms/useNoticePermission.ts',
  'offers/partners/affiliateConfig.ts',
  'saving/reminders/remindersSwitch.ts',
  'trips/copies/tripCovers.ts',
  'translate/kept/translationHistoryService.ts',
  // Counted anew for whoever is there.
  'account/header/bellDownloads.ts',
  'account/header/unreadCount.ts',
  // Says whose each part is.
  'papers/expenses/waitingExpenses.ts',
  'safety/watch/waitingEvents.ts',
  'trips/edits/placeQueue.ts',
  // Of a trip or a day that nobody else can open.
  'film/video/videoNews.ts',
  'pins/openPins.ts',
  'safety/watch/lastWatchers.ts',
  'safety/watch/watchNews.ts',
  'trips/edits/placeSheet.ts',
  'trips/open/tripNews.ts',
  // Ends with what is under way on the screen.
  'account/signIn/openSignIn.ts',
  'booking/payment/checkoutState.ts',
  'booking/payment/standIn/standInSheet.ts',
  'film/video/recordingState.ts',
  'place/guide/guideState.ts',
  // Their words go; the languages and how they are heard stay.
  'talk/turn/turnView.ts',
  'translate/group/service/groupState.ts',
  'translate/live/liveState.ts',
];

const mockMade: { file: string; store: Stores.StateStore<unknown> }[] = [];
jest.mock('@/core/tools/createStateStore', () => {
  const { createStateStore } = jest.requireActual<typeof Stores>('@/core/tools/createStateStore');
  return {
    createStateStore(...given: Parameters<typeof createStateStore>) {
      const store = createStateStore(...given);
      const [, , caller = ''] = new Error().stack?.split('\n') ?? [];
      mockMade.push({ file: /src\/([^:)]+)/.exec(caller)?.[1] ?? caller, store });
      return store;
    },
  };
});

/** The app's services, as if somebody had been on every page. */
function loadAll(): void {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter(
    (path) =>
      /^(?!platform|app|start|records).*\.ts$/.test(path) &&
      !/\.(test|testkit|web|node|types)\.ts$/.test(path),
  );
  for (const file of files)
    try {
      jest.requireActual(join(process.cwd(), 'src', file));
    } catch {
      // Some bring views that only a browser or a phone can show.
    }
}

test('nothing that Ann has left in memory is there for the next account', async () => {
  for (const say of ['warn', 'log'] as const) jest.spyOn(console, say).mockImplementation();
  globalThis.fetch = async () => new Response('{}', { status: 503 });
  const { session, clock } = await annsPhone();
  loadAll();
  await session.start();
  const hers = new Set<unknown>(['Ann']);
  function write(value: unknown): unknown {
    if (typeof value === 'string') return 'Ann';
    if (typeof value !== 'object' || value instanceof Map) return value;
    const written = Array.isArray(value) ? [...value] : { ...value };
    hers.add(written);
    return written;
  }
  const stores = mockMade.filter(
    ({ file }) =>
      !STAYS.some((kept) => (typeof kept === 'string' ? kept === file : kept.test(file))),
  );
  for (const { store } of stores) {
    const { state } = store;
    store.state =
      state && typeof state === 'object' && !Array.isArray(state)
        ? Object.fromEntries(Object.entries(state).map(([key, value]) => [key, write(value)]))
        : write(state);
    hers.add(store.state);
  }
  await session.signIn('token of Ben', { id: 2 });
  // Some services begin beside the first screen.
  await clock.advance(5000);
  const left = stores.filter(({ store: { state } }) =>
    [state, ...Object.values(Object(state))].some((value) => hers.has(value)),
  );
  expect(left.map(({ file }) => file)).toEqual([]);
  expect(stores.length).toBeGreaterThan(10);
});
