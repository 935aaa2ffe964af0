import { modelManager } from '@/assistant/modelManager';
import { modelStore, unfinished, type AssistantModelState } from '@/assistant/modelState';

import { clock } from '@/platform/clock/clock';
import {
  cancelItem,
  getDownloadCenterSnapshot,
  initDownloadCenter,
  resumeAll,
  subscribeToDownloadCenter,
} from './downloadCenter';

jest.spyOn(console, 'warn').mockImplementation(() => {});

type Case = [Partial<AssistantModelState>, paused: boolean | null, row: object | undefined];

test('of the assistants, the list names what the traveler has to know', async () => {
  const heard = jest.fn();
  await initDownloadCenter();
  subscribeToDownloadCenter(heard);
  const before = getDownloadCenterSnapshot();
  expect(before).toEqual({ items: [], attentionCount: 0, runningCount: 0, resumableCount: 0 });
  expect(getDownloadCenterSnapshot()).toBe(before);

  const idle = { ...modelStore.state };
  const cases: Case[] = [
    [
      { nuviState: 'downloading', downloadProgress: 0.256 },
      true,
      { status: 'running', progress: 26 },
    ],
    // The one that can go on comes before the one that can't.
    [{ dessaState: 'error', errorKind: 'auth' }, false, { status: 'paused', model: 'nuvi' }],
    [{ errorKind: 'network' }, true, { status: 'stopped', errorKind: 'network', progress: 0 }],
    [{ dessaState: 'error', error: 'Broken' }, null, { status: 'failed', errorKind: 'unknown' }],
    [{ dessaState: 'ready' }, null, undefined],
  ];
  for (const [state, interrupted, row] of cases) {
    await (interrupted === null
      ? unfinished.remove()
      : unfinished.set({ model: 'nuvi', interrupted }));
    modelStore.replaceState({ ...idle, ...state });
    await clock.advance(0);
    const [item] = getDownloadCenterSnapshot().items;
    if (row) expect(item).toMatchObject(row);
    else expect(item).toBeUndefined();
  }
  expect(heard).toHaveBeenCalled();
});

test('everything that has stopped goes on with one press, and what failed waits for its own', async () => {
  const resume = jest.spyOn(modelManager, 'resumeDownload').mockRejectedValue(new Error('busy'));
  await unfinished.set({ model: 'dessa', interrupted: false });
  modelStore.setState({ dessaState: 'not_downloaded' });
  await clock.advance(0);
  expect(getDownloadCenterSnapshot()).toMatchObject({ attentionCount: 0, resumableCount: 1 });
  resumeAll();
  expect(resume).toHaveBeenCalledTimes(1);

  await cancelItem(getDownloadCenterSnapshot().items[0]);
  await clock.advance(0);
  expect(getDownloadCenterSnapshot().items).toEqual([]);
  modelStore.setState({ nuviState: 'error' });
  resumeAll();
  expect(resume).toHaveBeenCalledTimes(1);
});
