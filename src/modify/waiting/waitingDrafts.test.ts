/*
 * Checks when a draft left in the editor is reported on the trip, with the edit request answered
 * by a script. A draft is noted as the editor left it, then looked up against what the backend
 * holds now. The lookup has two sources, the state in memory and the note on the phone, and both
 * must give the same answer.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DraftEditData } from '@/records/draft';

import { waitingDrafts } from './waitingDrafts';

const EDIT = 'GET /users/1/user_trip_preferences/7/edit.json';
const trip = { id: 7, userId: 1 };
const edited = (draft: Partial<DraftEditData['draft']>) =>
  ({
    preference: { id: 7, updated_at: '2026-05-01T10:00:00Z' },
    draft: { id: 3, updated_at: '2026-05-01T10:00:00Z', ...draft },
  }) as DraftEditData;
const running = edited({ status: 'pending' });
const changed = edited({ updated_at: '2026-05-01T11:00:00Z', modification_source: 'manual' });
const refused = edited({ status: 'rejected', rejection_reason: 'Too far' });
const saved = edited({});

test.each([
  ['changes that wait', changed, changed, 'changed'],
  ['changes that another phone has saved', changed, saved, undefined],
  ['a request that came true', running, changed, 'changed'],
  ['a request that was refused', running, refused, 'refused'],
  ['a refusal that was seen', refused, refused, undefined],
  ['nothing', saved, changed, undefined],
])('the trip tells of %s, also when the app was closed', async (_, left, now, told) => {
  // Emptying `seen` stands for a restart: the second lookup can rely only on the stored note.
  // Noting again first restores what the first lookup may have cleared.
  scriptBackend({ [EDIT]: [200, now] });
  waitingDrafts.note(trip.id, left);
  expect((await waitingDrafts.find(trip))?.state).toBe(told);
  waitingDrafts.note(trip.id, left);
  waitingDrafts.seen.replaceState({});
  expect((await waitingDrafts.find(trip))?.state).toBe(told);
});

// One request in total: the first lookup finds the draft saved and clears the note, and `saved`
// clears the second.
test('what is done with isn’t asked for again', async () => {
  const { names } = scriptBackend({ [EDIT]: [200, saved] });
  waitingDrafts.note(trip.id, changed);
  await waitingDrafts.find(trip);
  await waitingDrafts.find(trip);
  waitingDrafts.note(trip.id, changed);
  waitingDrafts.saved(trip.id);
  await waitingDrafts.find(trip);
  expect(names()).toEqual([EDIT]);
});
