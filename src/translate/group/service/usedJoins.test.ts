import { kv } from '@/platform/storage/kv';
import { callRaw, closeAll, sealed, secret, until } from '../protocol/group.testkit';
import { clearLastHostedGroup } from './groupRecords';
import { groupTranslationService as service } from './groupTranslationService';

afterEach(() => {
  service.leaveGroup();
  closeAll();
});

test('a join that was recorded opens no group, also after the guide has started it again', async () => {
  const recorded = [
    sealed({ type: 'join', v: 1, secret, afterSequence: 0 }),
    sealed({ type: 'say', body: 'Meet at noon', sourceLanguage: 'en' }),
  ].join('');
  const start = async () => {
    await service.hostGroup('en', undefined, undefined, { secret, port: 48_211 });
    const caller = callRaw(service.getState().session!.port);
    await caller.send(recorded);
    return caller;
  };
  await start();
  await until(() => service.getState().messages.length === 1);
  service.endGroup();

  const stranger = await start();
  await until(() => stranger.isOver);
  expect([stranger.got, service.getState().messages]).toEqual(['', []]);

  await clearLastHostedGroup();
  expect(await kv.get('group_translate_used_joins')).toBeNull();
});
