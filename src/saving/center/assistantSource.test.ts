/*
 * Drives the download center through changes in the assistants' state and checks which row comes
 * out. The state is set directly in the store, so no model is downloaded. The second test doesn't
 * start the center itself but builds on the first, so the two must run in this order.
 */
import { modelManager } from '@/assistant/modelManager';
import { assistants } from '@/assistant/modelState';
import type { ModelState } from '@/models/model.types';
import { clock } from '@/platform/clock/clock';
import {
  cancelItem,
  getDownloadCenterSnapshot,
  initDownloadCenter,
  resumeAll,
  subscribeToDownloadCenter,
} from './downloadCenter';

jest.spyOn(console, 'warn').mockImplementation(() => {});

const MISSING: ModelState = { status: 'missing', progress: 0 };
/**
 * Assistants not named are reset to missing, so nothing carries over from the case before.
 * Advancing by 0 lets the source finish its asynchronous look at paused downloads before the list
 * is read.
 */
const become = async (states: Partial<typeof assistants.store.state.models>) => {
  assistants.store.setState({ models: { nuvi: MISSING, dessa: MISSING, ...states } });
  await clock.advance(0);
};
const failed = (kind: 'auth' | 'network', progress = 0): ModelState => ({
  status: 'error',
  progress,
  error: { kind },
});

test('of the assistants, the list names what the traveler has to know', async () => {
  const heard = jest.fn();
  await initDownloadCenter();
  subscribeToDownloadCenter(heard);
  const before = getDownloadCenterSnapshot();
  expect(before).toEqual({ items: [], attentionCount: 0, runningCount: 0, resumableCount: 0 });
  // As long as nothing changes, the very same object must come back, not just an equal one.
  expect(getDownloadCenterSnapshot()).toBe(before);

  // Progress is a share in the store and a whole percentage in the row: 0.256 becomes 26. A
  // network failure at 0.3 counts as stopped and can go on, while an `auth` failure counts as
  // failed.
  const cases: [Parameters<typeof become>[0], row: object | undefined][] = [
    [{ nuvi: { status: 'downloading', progress: 0.256 } }, { status: 'running', progress: 26 }],
    // The one that can go on comes before the one that can't.
    [
      { dessa: failed('auth'), nuvi: { status: 'paused', progress: 0.5 } },
      { status: 'paused', model: 'nuvi' },
    ],
    [{ nuvi: failed('network', 0.3) }, { status: 'stopped', errorKind: 'network', progress: 30 }],
    [{ dessa: failed('auth') }, { status: 'failed', errorKind: 'auth' }],
    [{ dessa: { status: 'ready', progress: 1 } }, undefined],
  ];
  for (const [states, row] of cases) {
    await become(states);
    const [item] = getDownloadCenterSnapshot().items;
    if (row) expect(item).toMatchObject(row);
    else expect(item).toBeUndefined();
  }
  expect(heard).toHaveBeenCalled();
});

test('everything that has stopped goes on with one press, and what failed waits for its own', async () => {
  // The rejection also shows that `resumeAll` copes with a resume that fails.
  const resume = jest.spyOn(modelManager, 'resumeDownload').mockRejectedValue(new Error('busy'));
  await become({ dessa: { status: 'paused', progress: 0.4 } });
  expect(getDownloadCenterSnapshot()).toMatchObject({ attentionCount: 0, resumableCount: 1 });
  resumeAll();
  expect(resume).toHaveBeenCalledTimes(1);

  await cancelItem(getDownloadCenterSnapshot().items[0]);
  await clock.advance(0);
  expect(getDownloadCenterSnapshot().items).toEqual([]);
  await become({ nuvi: failed('auth') });
  // Still one call in all: a failed download isn't resumed along with the others.
  resumeAll();
  expect(resume).toHaveBeenCalledTimes(1);
});
