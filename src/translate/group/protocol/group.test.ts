/*
 * Runs real servers and clients against each other over local connections, while the clock moves
 * only as far as a test advances it. Helpers from the test kit start a group, join it as the app
 * would, or call it with raw text. What the phones were told is gathered in arrays, and until
 * waits for these to fill, since the connections themselves take real time. Heartbeats, timeouts
 * and retries need letPass or clock.advance before they happen.
 */
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { sockets } from '@/platform/sockets/sockets';
import type { Connection } from '@/platform/sockets/sockets.types';

import type { JoinFrame } from './frame.types';
import {
  callRaw,
  closeAll,
  joinGroup,
  letPass,
  listenRaw,
  sealed,
  startGroup,
  until,
} from './group.testkit';
import { deriveGroupKey, encryptLine } from './sealing';

// Also runs after a failed test, so that no open connection or replaced sockets method reaches the
// next one.
afterEach(() => {
  closeAll();
  jest.restoreAllMocks();
});

/**
 * The group's code is ABCD2345. This join is let in with small letters, so case doesn't matter in
 * the secret.
 */
const join: JoinFrame = { type: 'join', v: 1, secret: 'abcd2345', afterSequence: 0 };
const refusal = (code: string) => `{"type":"error","code":"${code}"}\n`;

test('ten travellers and the guide read all in one order, and so does who comes later', async () => {
  const { server, port, heard, counts } = await startGroup({ hostName: 'Rita' });
  const travellers = Array.from({ length: 10 }, (_, i) => joinGroup(port, `T${i}`));
  await Promise.all(travellers.map(({ inside }) => inside()));
  travellers.forEach(({ client }, i) => client.say(` I am ${i} `, 'en'));
  server.sendMessage('Welcome aboard', clock.now());
  // Ten travellers and the guide make 11 messages, and senders read their own as well.
  await until(() => travellers.every(({ read }) => read.length === 11));

  const [{ read, client }] = travellers;
  // Which phone is heard first is left open, hence a set. That the order is the same for everybody
  // is checked next.
  expect(new Set(read)).toEqual(
    new Set(['Rita: Welcome aboard', ...travellers.map((_, i) => `T${i}: I am ${i}`)]),
  );
  for (const other of travellers) expect(other.read).toEqual(read);
  // Each body ends in its traveller's digit, so the sorted digits show that the guide heard each
  // of the ten once.
  expect(
    heard
      .map((body) => body.slice(-1))
      .sort()
      .join(''),
  ).toBe('0123456789');

  client.setName('Ana');
  client.say('Where do we meet?', 'en');
  await until(() => heard.length === 11);
  const late = joinGroup(port);
  await until(() => late.read.length === 12);
  // The first eleven still carry the name T0 although that traveller is now Ana: a message keeps
  // the name it was sent under.
  expect(late.read).toEqual([...read.slice(0, 11), 'Ana: Where do we meet?']);
  await until(() => late.told.includes('11 here'));
  expect(late.told).toEqual(['connecting', 'connected', 'welcome 11', '11 here']);

  client.disconnect();
  await until(() => counts.at(-1) === 10);
  server.stop();
  await until(() => late.client.getState() === 'ended');
  expect(late.told.slice(-2)).toEqual(['ended', 'over']);
  // Longer than the longest wait between two tries, which is 15 seconds, so a retry would have
  // shown by now.
  await letPass(20);
  expect(late.client.getState()).toBe('ended');
  expect(client.getState()).toBe('idle');
});

test('who was away gets what was said meanwhile, once', async () => {
  const { server, port } = await startGroup();
  const { client, read, told, inside } = joinGroup(port);
  await inside();
  server.sendMessage('one', 0);
  await until(() => read.length === 1);
  // Watched only from here on, so the single call counted below is the return. A second one would
  // mean that the client had taken the guide for a restarted one and asked anew.
  const connect = jest.spyOn(sockets, 'connect');
  client.disconnect();
  expect(client.say('lost', 'en')).toBe(false);
  server.sendMessage('two', 0);
  client.connect();
  await until(() => read.length === 2);
  expect(read).toEqual(['one', 'two']);
  expect(connect).toHaveBeenCalledTimes(1);
  expect(told).toEqual(expect.arrayContaining(['idle', 'reconnecting']));
  // The same number both times: the guide's phone knew the returning one again.
  expect(told.filter((what) => what === 'welcome 1')).toHaveLength(2);
});

// The client has read 3 messages before the crash. With 0 new ones there is nothing to catch up
// on, with 1 the lower number gives the restart away, and with 5 only the other run does, since 5
// isn't below 3.
test.each([0, 1, 5])(
  'a guide starts again after a crash and has said %i things: nobody misses or repeats any',
  async (count) => {
    const former = await startGroup();
    const { client, read, told, inside } = joinGroup(former.port);
    await inside();
    ['a', 'b', 'c'].forEach((text) => former.server.sendMessage(text, 0));
    await until(() => read.length === 3);

    // Without a farewell the client takes it for a lost connection and keeps trying. After
    // server.stop() it would be "ended".
    former.crash();
    await until(() => client.getState() === 'reconnecting');
    const { server, port } = await startGroup({ preferredPort: former.port });
    expect(port).toBe(former.port);
    const said = Array.from({ length: count }, (_, i) => `new ${i}`);
    said.forEach((text) => server.sendMessage(text, 0));
    // One second is the first retry delay.
    await letPass(1);
    await inside();
    server.sendMessage('and on', 0);
    await until(() => read.includes('and on'));
    expect(read).toEqual(['a', 'b', 'c', ...said, 'and on']);
    // One before the crash and one after. A welcome that makes the client call again isn't passed
    // on to its handlers.
    expect(told.filter((what) => what.startsWith('welcome'))).toHaveLength(2);
    expect(server.run).not.toBe(former.server.run);
  },
);

test('a stranger on the same Wi-Fi learns nothing and says nothing', async () => {
  const { server, port, heard, counts } = await startGroup();
  const traveller = joinGroup(port);
  await traveller.inside();
  server.sendMessage('The key is under the mat', 0);

  // Sealed once and kept, so that exactly the same lines can be sent a second time below.
  const recorded = [
    sealed(join),
    sealed({ type: 'say', body: 'Meet at noon', sourceLanguage: 'en' }),
  ];
  const victim = callRaw(port);
  await victim.send(recorded.join(''));
  await until(() => heard.length === 1);

  const wrongKey = deriveGroupKey('ABCD2346');
  // Who can't seal with the group's key, or names another secret, gets a refusal in plain text.
  // Repeated lines, a frame before any join and an overlong line end the connection without a
  // word.
  const attempts: [string, string][] = [
    ['GET / HTTP/1.1\r\n\r\n', refusal('unauthorized')],
    [`${encryptLine(JSON.stringify(join), wrongKey)}\n`, refusal('unauthorized')],
    [sealed({ ...join, secret: 'ABCD2346' }), refusal('unauthorized')],
    [recorded.join(''), ''],
    [recorded[1], ''],
    [sealed({ type: 'ping' }), ''],
    [`${recorded[0]}${'x'.repeat(9000)}`, ''],
  ];
  for (const [sent, answer] of attempts) {
    const stranger = callRaw(port);
    await stranger.send(sent);
    await until(() => stranger.isOver);
    expect([sent, stranger.got]).toEqual([sent, answer]);
  }
  // Somebody who connects and says nothing is cut off within five seconds by the clock.
  const mute = callRaw(port);
  await until(() => mute.isOpen);
  await letPass(5);
  await until(() => mute.isOver);
  expect(mute.got).toBe('');
  // The recorded sentence was sent three times in all, and heard once.
  expect(heard).toEqual(['Meet at noon']);
  expect(counts).toEqual([1, 2]);
  expect(traveller.read).toEqual(['The key is under the mat', 'Meet at noon']);
});

test('what is said twice at once, or says nothing, is said once or not at all', async () => {
  const { port, heard } = await startGroup();
  const { client, inside } = joinGroup(port);
  await inside();
  ['hi', 'hi', '  ', 'bye'].forEach((text) => client.say(text, 'en'));
  await until(() => heard.includes('bye'));
  expect(heard).toEqual(['hi', 'bye']);
});

test('who falls silent is given up, on either side', async () => {
  const { port, counts } = await startGroup();
  const live = joinGroup(port);
  await live.inside();
  const silent = callRaw(port);
  await silent.send(sealed(join));
  await until(() => counts.at(-1) === 2);
  // After 30 seconds of silence the phone still counts, and after 45 it is gone. The live client
  // stays because it keeps answering.
  await letPass(30);
  expect(counts.at(-1)).toBe(2);
  await letPass(15);
  await until(() => silent.isOver);
  expect(counts).toEqual([1, 2, 1]);
  expect(live.client.getState()).toBe('connected');

  const calls: Connection[] = [];
  const welcome = { type: 'welcome', hostLanguage: 'en', participantCount: 1 } as const;
  const deaf = await listenRaw((connection) => {
    calls.push(connection);
    // The number has to be 1 or more, or the client would refuse the welcome. The call is
    // therefore added to the list before this is written.
    connection.write(sealed({ ...welcome, lastSequence: 0, clientId: calls.length }));
  });
  const traveller = joinGroup(deaf.port);
  await traveller.inside();
  await letPass(30);
  expect(calls).toHaveLength(1);
  await letPass(20);
  await until(() => calls.length === 2);
});

test('fifty travellers fit into a group', async () => {
  const { port, counts } = await startGroup();
  const travellers = Array.from({ length: 50 }, () => joinGroup(port));
  await Promise.all(travellers.map(({ inside }) => inside()));
  const late = joinGroup(port);
  await until(() => late.client.getState() === 'error');
  expect(late.told).toEqual(['connecting', 'error', 'group_full']);
  travellers[7].client.disconnect();
  await until(() => counts.at(-1) === 49);
  // A refused client doesn't try again by itself, but connect() may still be called by hand.
  late.client.connect();
  await late.inside();
});

test('who comes back while the former connection still seems to stand is nobody new', async () => {
  const { port, heard, counts } = await startGroup();
  // With the former connection these make 50, a full group. The return succeeds only because the
  // same phone takes over its own place.
  const others = Array.from({ length: 49 }, () => joinGroup(port));
  await Promise.all(others.map(({ inside }) => inside()));
  const own = { ...join, phone: 'anas' };
  const former = callRaw(port);
  await former.send(sealed(own));
  await until(() => counts.at(-1) === 50);

  const back = callRaw(port);
  // Both lines go out in one piece, so the guide has to handle the sentence right behind the join.
  await back.send(sealed(own) + sealed({ type: 'say', body: 'I am back', sourceLanguage: 'en' }));
  await until(() => former.isOver && heard.length === 1);
  expect(counts.at(-1)).toBe(50);
  expect(back.isOver).toBe(false);
});

test('a traveller tries again ever more rarely, and at once when the network is back', async () => {
  const { connect } = sockets;
  let [calls, refusals] = [0, 0];
  jest.spyOn(sockets, 'connect').mockImplementation((address, port, events) => {
    calls++;
    // The client's own handler runs first, so its retry timer is already set when the refusal is
    // counted and the clock may move on.
    return connect(address, port, { ...events, ended: () => (events.ended(), refusals++) });
  });
  // Opened and closed again to get a port at which nobody answers.
  const nobody = await listenRaw();
  nobody.close();
  const { client, told } = joinGroup(nobody.port);
  for (const seconds of [1, 2, 4, 8, 15, 15]) {
    const before = calls;
    await until(() => refusals === before);
    // Half a second short of the delay nothing may happen yet. The other half brings the call.
    await clock.advance((seconds - 0.5) * 1000);
    expect(calls).toBe(before);
    await clock.advance(500);
    expect(calls).toBe(before + 1);
  }
  await until(() => refusals === 7);
  setNetwork({ connected: false });
  expect(calls).toBe(7);
  setNetwork({ connected: true });
  expect(calls).toBe(8);
  // Eight calls, but two states: a state that stays the same isn't announced again.
  expect(told).toEqual(['connecting', 'reconnecting']);
  client.disconnect();
  await letPass(20);
  expect(calls).toBe(8);
});

test('a taken port gives way to the next, five times', async () => {
  const { port } = await startGroup();
  const next = await startGroup({ preferredPort: port });
  expect(next.port).toBeGreaterThan(port);
  // One of these four ports is already held by the second group, so one attempt fails and
  // allSettled lets it. Afterwards the port and the four above it are all taken.
  await Promise.allSettled([1, 2, 3, 4].map((more) => listenRaw(undefined, port + more)));
  await expect(startGroup({ preferredPort: port })).rejects.toThrow('EADDRINUSE');
});
