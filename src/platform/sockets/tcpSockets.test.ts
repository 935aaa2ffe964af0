import { EventEmitter } from 'node:events';

import { type Net, tcpSockets } from './tcpSockets';

/** As the phone's library behaves, which Node's own doesn't. */
function callPhone() {
  const socket = new EventEmitter();
  const did: string[] = [];
  let written: () => void = () => undefined;
  Object.assign(socket, {
    setEncoding: () => undefined,
    write: (text: string, _: string, done: () => void) => {
      did.push(text);
      written = done;
    },
    destroy: () => did.push('destroy'),
  });
  const net = { createConnection: () => socket } as unknown as Net;
  const connection = tcpSockets(net).connect('192.168.43.1', 47365, {
    opened: () => did.push('opened'),
    received: (text) => did.push(`received ${text}`),
    ended: () => did.push('ended'),
  });
  return { socket, connection, did, written: () => written() };
}

test('the last words leave before the connection is closed, and nothing is told afterwards', () => {
  const { socket, connection, did, written } = callPhone();
  socket.emit('connect');
  connection.write('over');
  connection.close();
  expect(did).toEqual(['opened', 'over']);
  written();
  socket.emit('data', 'late');
  socket.emit('error', 'late');
  socket.emit('close');
  expect(did).toEqual(['opened', 'over', 'destroy']);
});

test('a call that is given up is only destroyed when it has come through', () => {
  const { socket, connection, did } = callPhone();
  connection.close();
  expect(did).toEqual([]);
  socket.emit('connect');
  expect(did).toEqual(['destroy']);
});

test('a failure is told once', () => {
  const { socket, did } = callPhone();
  socket.emit('error', 'refused');
  socket.emit('close');
  expect(did).toEqual(['ended']);
});
