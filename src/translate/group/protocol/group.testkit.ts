import { clock } from '@/platform/clock/clock';
import { sockets } from '@/platform/sockets/sockets';
import type { Connection } from '@/platform/sockets/sockets.types';

import type { GroupFrame } from './frame.types';
import { frameText } from './frames';
import { GroupTranslationClient } from './groupClient';
import { type GroupServerOptions, GroupTranslationServer } from './groupServer';
import { deriveGroupKey, encryptLine } from './sealing';

export const secret = 'ABCD2345';
const key = deriveGroupKey(secret);
export const sealed = (frame: GroupFrame): string => `${encryptLine(frameText(frame), key)}\n`;

const open: (() => void)[] = [];
export const closeAll = (): void => open.splice(0).forEach((close) => close());

/** Real connections take real time, however little. Only a failure waits for long. */
export async function until(holds: () => boolean): Promise<void> {
  while (!holds()) await new Promise((done) => setTimeout(done, 2));
}

/** In which every phone has answered. Counted, since a busy machine may sleep through any time. */
const TURNS = 20;

/** Lets time pass as it does for phones: between two beats there is time to answer. */
export async function letPass(seconds: number): Promise<void> {
  for (let left = seconds; left > 0; left -= 5) {
    await clock.advance(Math.min(left, 5) * 1000);
    for (let turn = 0; turn < TURNS; turn++) await new Promise((done) => setTimeout(done, 1));
  }
}

/** Somebody who takes calls and may say what a guide's phone never would. */
export async function listenRaw(called: (connection: Connection) => void = () => {}, port = 0) {
  const connections: Connection[] = [];
  const listener = await sockets.listen(
    port,
    (connection) => {
      connections.push(connection);
      called(connection);
      return { received: () => undefined, ended: () => undefined };
    },
    () => undefined,
  );
  open.push(() => [listener, ...connections].forEach((one) => one.close()));
  return listener;
}

export async function startGroup(options: Partial<GroupServerOptions> = {}) {
  const heard: string[] = [];
  const counts: number[] = [];
  const ends: { close(): void }[] = [];
  const { listen } = sockets;
  const watched = jest.spyOn(sockets, 'listen').mockImplementation(async (at, accept, failed) => {
    const wrapped = (connection: Connection) => {
      ends.push(connection);
      return accept(connection);
    };
    const listener = await listen(at, wrapped, failed);
    ends.push(listener);
    return listener;
  });
  const server = new GroupTranslationServer({
    secret,
    hostLanguage: 'en',
    preferredPort: 0,
    onMessage: ({ body }) => heard.push(body),
    onParticipantCount: (count) => counts.push(count),
    ...options,
  });
  const port = await server.start().finally(() => watched.mockRestore());
  open.push(() => server.stop());
  /** The app is gone, without a word to anybody. */
  const crash = () => ends.forEach((end) => end.close());
  return { server, port, heard, counts, crash };
}

export function joinGroup(port: number, nickname?: string) {
  /** Everything that the traveller's phone is told, in its order. */
  const told: string[] = [];
  const read: string[] = [];
  const client = new GroupTranslationClient(
    { ip: '127.0.0.1', port, secret },
    {
      onWelcome: ({ clientId }) => told.push(`welcome ${clientId}`),
      onMessage: ({ body, senderName }) => read.push(senderName ? `${senderName}: ${body}` : body),
      onParticipantCount: (count) => told.push(`${count} here`),
      onSessionEnded: () => told.push('over'),
      onRejected: (code) => told.push(code),
      onStateChange: (state) => told.push(state),
    },
    { nickname },
  );
  client.connect();
  open.push(() => client.disconnect());
  return { client, told, read, inside: () => until(() => client.getState() === 'connected') };
}

/** Somebody on the same Wi-Fi with a program of his own. */
export function callRaw(port: number) {
  const caller = { got: '', isOpen: false, isOver: false };
  const connection = sockets.connect('127.0.0.1', port, {
    opened: () => (caller.isOpen = true),
    received: (text) => (caller.got += text),
    ended: () => (caller.isOver = true),
  });
  open.push(() => connection.close());
  return Object.assign(caller, {
    async send(text: string) {
      await until(() => caller.isOpen);
      connection.write(text);
    },
  });
}
