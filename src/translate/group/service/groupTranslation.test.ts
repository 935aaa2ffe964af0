/*
 * Lets whole test phones talk to each other, a guide that hosts and travellers that join by its
 * code, and checks what each one reads, hears and shows. Most tests start from guided, which
 * connects Mia in German and Ken in French to an English guide. Trouble is made with switches on
 * the phone, such as wifi, suffer, rings and crash; letPass and until then move on to where the
 * effects can be seen. Lines from read carry their sender, and leaveAll runs after each test.
 */
import { clock } from '@/platform/clock/clock';
import { closeAll, joinGroup, letPass, secret, until } from '../protocol/group.testkit';
import { codeOf, leaveAll, phone, type Phone } from './phones.testkit';

afterEach(leaveAll);

const isRead = ({ length }: string[]) => length > 0;

async function join(guide: Phone, language: string, name: string, code = codeOf(guide)) {
  const traveller = await phone();
  expect(traveller.service.joinGroup(code, language, name)).toBe(true);
  await until(() => traveller.state().connectionState === 'connected');
  return traveller;
}

async function guided(reuse?: { secret: string; port: number }) {
  const guide = await phone();
  expect(await guide.service.hostGroup('en', 'Old town', undefined, reuse)).toBe(true);
  // The two join one after the other, as each join waits for its connection. Mia therefore gets
  // number 1, which a later test counts on.
  const [mia, ken] = [await join(guide, 'de', 'Mia'), await join(guide, 'fr', 'Ken')];
  return { guide, mia, ken };
}

test('everybody reads and hears the others in their own language', async () => {
  const { guide, mia, ken } = await guided();
  await guide.service.sendText('Thank you');
  await until(() => mia.read().length === 1 && ken.read().length === 1);
  await mia.service.sendText('Guten Abend');
  await letPass(10);
  expect(guide.read()).toEqual(['I: Thank you', 'Mia: Good evening']);
  expect(mia.read()).toEqual(['guide: Danke', 'I: Guten Abend']);
  expect(ken.read()).toEqual(['guide: Merci', 'Mia: Bonsoir']);
  // A phone speaks what others wrote, not its own lines: Mia hears the guide, Ken hears both.
  expect([mia.spoken(), ken.spoken()]).toEqual([['Danke'], ['Merci', 'Bonsoir']]);
});

test('who changes the language reads everything in the new one, and hears nothing twice', async () => {
  const { guide, mia } = await guided();
  await guide.service.sendText('Thank you');
  await guide.service.sendText('Yes');
  await letPass(10);
  await mia.service.setMyLanguage('fr');
  await guide.service.sendText('No');
  await letPass(10);
  // The two lines already read in German are in French now as well. Aloud there is just the new
  // one, so a change of language doesn't replay the past.
  expect(mia.read()).toEqual(['guide: Merci', 'guide: Oui', 'guide: Non']);
  expect(mia.spoken()).toEqual(['Danke', 'Ja', 'Non']);
});

test('without an assistant or on a silent phone one still reads and writes', async () => {
  const { guide } = await guided();
  // Without an assistant she sees the originals. Her own text still goes out, and the guide's
  // phone turns it into English.
  const ann = await phone({ assistant: null });
  ann.service.joinGroup(codeOf(guide), 'de', 'Ann');
  ann.rings(false);
  await ann.service.sendText('Guten Abend');
  await guide.service.sendText('Thank you');
  await letPass(10);
  expect(ann.read()).toEqual(['guide: Thank you', 'I: Guten Abend']);
  expect(ann.state()).toMatchObject({ modelMissing: true, silentBlocked: false });
  expect(guide.read()).toContain('Ann: Good evening');
  // Asking for a line aloud on a silent phone raises the notice, and still nothing is spoken.
  ann.service.replayMessage(ann.state().messages[0]);
  expect([ann.state().silentBlocked, ann.spoken()]).toEqual([true, []]);
  // What was said before she had one is read, too.
  await ann.getAssistant('dessa');
  await letPass(10);
  expect([ann.read()[0], ann.state().modelMissing]).toEqual(['guide: Danke', false]);
});

test('a silent phone says of each message that it is held back, once the last notice is read', async () => {
  const { guide, mia } = await guided();
  mia.rings(false);
  await letPass(1);
  for (const text of ['Thank you', 'Yes']) {
    await guide.service.sendText(text);
    await letPass(10);
    expect([mia.state().silentBlocked, mia.spoken()]).toEqual([true, []]);
    // Cleared as a reader would do it, so that the second round proves that the notice comes up
    // again.
    mia.service.clearSilentBlocked();
  }
});

test('who is out of reach for a minute misses nothing, and what was written there still goes out', async () => {
  const { guide, mia, ken } = await guided();
  await mia.service.sendText('Guten Abend');
  await until(() => ken.read().length === 1);
  mia.wifi(false);
  // True although there is no connection: the text is taken into outgoing and waits there.
  expect(await mia.service.sendText('Danke')).toBe(true);
  await guide.service.sendText('Yes');
  await guide.service.sendText('No');
  await letPass(60);
  expect(mia.state()).toMatchObject({
    connectionState: 'reconnecting',
    outgoing: [{ text: 'Danke', state: 'sending' }],
  });
  mia.wifi(true);
  await letPass(30);
  const all = ['Bonsoir', 'Oui', 'Non', 'Merci'];
  // The remainder of i by 3 is 0 for the first and the last line, which are Mia's, and 1 or 2 for
  // the guide's lines between them.
  expect(ken.read()).toEqual(all.map((text, i) => `${i % 3 ? 'guide' : 'Mia'}: ${text}`));
  expect(mia.read()).toEqual(['I: Guten Abend', 'guide: Ja', 'guide: Nein', 'I: Danke']);
  expect(mia.state()).toMatchObject({ outgoing: [], error: null });
  // What she caught up on after the gap is translated for reading but not spoken.
  expect(mia.spoken()).toEqual([]);
  // Without a name they know her by her number.
  expect(ken.state().messages.map(({ senderId }) => senderId)).toEqual([1, 0, 0, 1]);
});

test('who joins the same group again finds what is their own, also at another address', async () => {
  const { guide, mia } = await guided();
  await mia.service.sendText('Danke');
  await until(() => guide.read().length === 1);
  await guide.service.sendText('Yes');
  await letPass(5);
  mia.service.leaveGroup();
  // She has left, so this opens a new group. Her old line still comes back as her own, and the
  // count stays at 2 instead of going to 3.
  mia.service.joinGroup(codeOf(guide).replace('127.0.0.1', '127.0.0.2'), 'de', 'Mia');
  await letPass(5);
  expect(mia.read()).toEqual(['I: Danke', 'guide: Ja']);
  expect(guide.state().participantCount).toBe(2);

  // What waits to be sent goes where the guide's phone is by now.
  mia.wifi(false);
  await mia.service.sendText('Guten Abend');
  mia.wifi(true);
  const connect = jest.spyOn(mia.sockets, 'connect');
  // She is still in the group with this secret, so joinGroup moves the running membership to the
  // new address instead of opening a new group, and the waiting text stays with it.
  mia.service.joinGroup({ ...guide.state().session!, v: 1, ssid: 'Guide' }, 'de', 'Mia');
  await until(() => mia.read().length === 3);
  expect([connect.mock.calls[0][0], mia.read()[2]]).toEqual(['127.0.0.1', 'I: Guten Abend']);
});

test.each([
  ['left the group', (_: Phone, mia: Phone) => mia.service.leaveGroup()],
  ['seen its end', (guide: Phone) => guide.service.endGroup()],
])('who has %s leaves the guide’s Wi-Fi, and stays out of it', async (_, part) => {
  const [guide, mia] = [await phone(), await phone()];
  await guide.service.hostGroup('en');
  mia.service.joinGroup({ ...guide.state().session!, v: 1, ssid: 'Guide' }, 'de');
  await until(() => mia.state().connectionState === 'connected');
  const wishes: string[] = [];
  // Taken before the object is changed, so that the wrappers call the earlier functions and not
  // themselves.
  const { join, release } = mia.localWifi;
  Object.assign(mia.localWifi, {
    join: (name: string) => (wishes.push('join'), join(name)),
    prefer: (isPreferred: boolean) => wishes.push(isPreferred ? 'look for it' : 'any network'),
    release: () => (wishes.push('leave'), release()),
  });
  part(guide, mia);
  await until(() => mia.state().connectionState !== 'connected');
  // Leaves time for a late attempt to join or prefer the network, which would then stand last in
  // the list instead of 'leave'.
  await letPass(60);
  expect(wishes.at(-1)).toBe('leave');
});

test('what can’t arrive any more stays to be read', async () => {
  const { guide, mia } = await guided();
  // Her text doesn't get through with this fault, though the end of the group still reaches her.
  mia.suffer('mute');
  await mia.service.sendText('Danke');
  guide.service.endGroup();
  await until(() => mia.state().connectionState === 'ended');
  expect(mia.state().outgoing).toMatchObject([{ text: 'Danke', state: 'failed' }]);
  expect(await mia.service.sendText('Ja')).toBe(false);
});

test.each(['mute', 'deaf'] as const)(
  'what is written on a %s connection arrives once, and stays one’s own',
  async (fault) => {
    const { guide, mia } = await guided();
    mia.suffer(fault);
    await mia.service.sendText('Danke');
    await letPass(5);
    // Once the fault is gone, the guide must show the text a single time, whether or not a first
    // copy had arrived, and Mia must know it as hers.
    mia.suffer(null);
    await letPass(30);
    expect([guide.read(), mia.read()]).toEqual([['Mia: Thank you'], ['I: Danke']]);
    expect(mia.state()).toMatchObject({ outgoing: [], error: null });
  },
);

test('much that waits goes out no faster than the guide’s phone takes it', async () => {
  const { guide, mia } = await guided();
  mia.wifi(false);
  // Set while she is offline, so it counts the connections made for her return: a single one has
  // to carry all 14 texts.
  const connect = jest.spyOn(mia.sockets, 'connect');
  const written = Array.from({ length: 14 }, (_, i) => `Nummer ${i}`);
  for (const text of written) await mia.service.sendText(text);
  mia.wifi(true);
  await letPass(40);
  expect(guide.state().messages.map(({ originalText }) => originalText)).toEqual(written);
  // Nothing was dropped, and no connection given up for it.
  expect(connect).toHaveBeenCalledTimes(1);
});

test('what is written twice out of reach arrives twice, the second time soon after the first', async () => {
  const { guide, mia } = await guided();
  mia.wifi(false);
  await mia.service.sendText('Danke');
  await letPass(3);
  // The same words, but a new message: it must not be taken for a repeat of the one that is still
  // waiting.
  await mia.service.sendText('Danke');
  mia.wifi(true);
  await until(() => guide.read().length === 1);
  await letPass(4);
  expect(guide.read()).toEqual(['Mia: Thank you', 'Mia: Thank you']);
});

test('a guide whose app was killed hosts again with one tap, and nobody else does anything', async () => {
  const { guide, mia, ken } = await guided();
  // Secret and port are what the new phone takes over from the old one. With both unchanged, the
  // travellers who keep trying to reconnect find it.
  const { secret: code, port } = guide.state().session!;
  await guide.service.sendText('Hello');
  await mia.service.sendText('Guten Abend');
  await until(() => ken.read().length === 2);
  guide.crash();
  await until(() => mia.state().connectionState === 'reconnecting');
  // Written while no guide is there, so it waits and reaches the others after the restart.
  await ken.service.sendText('Merci');
  await letPass(70);
  expect(mia.state().isOutOfReach).toBe(true);
  const again = await phone();
  await again.service.hostGroup('en', 'Old town', undefined, { secret: code, port });
  await again.service.sendText('Yes');
  await letPass(30);
  expect(mia.state().isOutOfReach).toBe(false);
  // The new guide starts without the earlier lines, while the travellers keep theirs.
  expect(again.read()).toEqual(['I: Yes', 'Ken: Thank you']);
  expect(mia.read()).toEqual(['guide: Hallo', 'I: Guten Abend', 'guide: Ja', 'Ken: Danke']);
  expect(ken.read()).toEqual(['guide: Bonjour', 'Mia: Bonsoir', 'guide: Oui', 'I: Merci']);
  // Four lines need four ids: 'Ja' from the new guide must not get an id that Mia already holds
  // from the first run, though the new phone knows nothing of that run.
  expect(new Set(mia.state().messages.map(({ id }) => id)).size).toBe(4);
});

test('travellers scan where the guide’s phone is, also when its hotspot comes on only later', async () => {
  const guide = await phone();
  // When the phone can't tell its own address, it shows a guess and marks it as unverified.
  const address = jest.spyOn(guide.sockets, 'ownAddress').mockResolvedValue(null);
  jest.spyOn(console, 'warn').mockImplementation();
  await guide.service.hostGroup('en');
  expect(guide.state().ipUnverified).toBe(true);
  // It may be the one that was guessed.
  address.mockResolvedValue(guide.state().session!.ip);
  // The address is looked up again while hosting goes on. Finding the same one clears the mark; a
  // different one, as below, also goes into the session that travellers scan.
  await letPass(10);
  expect(guide.state().ipUnverified).toBe(false);
  address.mockResolvedValue('10.0.0.7');
  await letPass(10);
  expect(guide.state()).toMatchObject({ ipUnverified: false, session: { ip: '10.0.0.7' } });
});

test('who comes late reads first what is being said, and hears only that', async () => {
  const guide = await phone();
  await guide.service.hostGroup('en');
  for (let i = 0; i < 500; i++) {
    // Odd numbers are 'Yes', so the last of the 500, number 499, is the 'Ja' that stands just
    // before 'Danke'.
    await guide.service.sendText(i % 2 ? 'Yes' : 'No');
  }
  const late = await phone({ takes: { task: 1000, word: 100 } });
  late.service.joinGroup(codeOf(guide), 'de', null);
  await until(() => late.state().messages.length === 500);
  await guide.service.sendText('Thank you');
  await until(() => late.state().messages.length === 501);
  await letPass(5);
  expect(late.read().slice(-2)).toEqual(['guide: Ja', 'guide: Danke']);
  // An early line that is not translated yet reads as empty. The newest go first, so the long
  // backlog doesn't hold them up.
  expect(late.read()[1]).toBe('guide: ');
  await letPass(5);
  // The line sent after she joined is spoken, and nothing of the 500 before it.
  expect(late.spoken()).toEqual(['Danke']);
});

test('a guide who speaks for ten minutes is read within seconds, also on a slow phone', async () => {
  const guide = await phone();
  await guide.service.hostGroup('es');
  // The larger assistant on an older phone. It goes from Spanish to German by way of English.
  const slow = await phone({ assistant: 'nuvi', takes: { task: 2500, word: 170 } });
  slow.service.joinGroup(codeOf(guide), 'de', null);
  await until(() => slow.state().connectionState === 'connected');
  const delays = new Map<string, number>();
  slow.service.onStateChange(({ messages }) => {
    // Each state change brings the whole list again, so a message is timed at the first change
    // that shows it as done.
    for (const { id, sentAt, translationState } of messages)
      if (translationState === 'done' && !delays.has(id)) delays.set(id, clock.now() - sentAt);
  });
  const tenSeconds = Array.from({ length: 25 }, (_, i) => `palabra${i}`).join(' ');
  // 60 texts with 10 seconds after each make the ten minutes, and the number in front makes every
  // text different.
  for (let i = 0; i < 60; i++) {
    await guide.service.sendText(`${i} ${tenSeconds}`);
    await until(() => slow.state().messages.length > i);
    await letPass(10);
  }
  await letPass(15);
  expect(delays.size).toBe(60);
  // The slowest message counts: if the phone fell a little behind with each text, the delays would
  // add up and pass this limit.
  expect(Math.max(...delays.values())).toBeLessThan(15_000);
});

test('a message stands on all phones at once', async () => {
  // The ten further members come from the protocol's testkit, which is given just a port, so the
  // group has to be hosted with the testkit's own secret.
  const { guide, mia, ken } = await guided({ secret, port: 0 });
  const others = Array.from({ length: 10 }, () => joinGroup(guide.state().session!.port));
  await Promise.all(others.map(({ inside }) => inside()));
  const sent = clock.running();
  await guide.service.sendText('Thank you');
  await until(() => [mia.read(), ken.read(), ...others.map(({ read }) => read)].every(isRead));
  expect(clock.running() - sent).toBeLessThan(300);
  // Mia, Ken and the ten others make 12; the guide isn't counted.
  expect(guide.state().participantCount).toBe(12);
  closeAll();
});

test('a phone is in one group at a time, and one that fails leaves nothing behind', async () => {
  const { guide, mia } = await guided();
  // A code that can't be read changes nothing but the error, and her connection stands.
  expect(mia.service.joinGroup('nonsense', 'de')).toBe(false);
  expect(mia.state()).toMatchObject({ connectionState: 'connected', error: 'invalid_code' });
  // A link is opened while the phone is about to host.
  const hosting = mia.service.hostGroup('de');
  mia.service.joinGroup(codeOf(guide), 'de', 'Mia');
  expect(await hosting).toBe(false);
  await until(() => mia.state().connectionState === 'connected');
  expect(mia.state().role).toBe('traveler');

  jest.spyOn(mia.sockets, 'listen').mockRejectedValue(new Error('taken'));
  jest.spyOn(console, 'error').mockImplementation();
  // The failed start has already taken her out of the old group, so the guide is left with Ken
  // alone.
  expect(await mia.service.hostGroup('de')).toBe(false);
  expect(mia.state()).toMatchObject({ isActive: false, error: 'server_start_failed' });
  await until(() => guide.state().participantCount === 1);
  guide.service.endGroup();
  expect(guide.state()).toMatchObject({ isActive: false, messages: [] });
});
