// Browsers have no sockets of their own: the local backend brings letters from one phone to another.
import { backendUrl } from '../app/backendUrl';
import { browserPhone } from '../browser/browserPhone';
import type { Connection, ConnectionEvents, Sockets } from './sockets.types';

/** Invented, and the same when the page loads anew: others come back to a group by it. */
function ownAddress(): string {
  const upTo = (highest: number) => Math.floor(Math.random() * highest);
  const address =
    sessionStorage.getItem('phone_address') ?? `192.168.${upTo(256)}.${2 + upTo(250)}`;
  sessionStorage.setItem('phone_address', address);
  return address;
}

type Accept = (connection: Connection) => ConnectionEvents;

const accepting = new Map<number, Accept>();
/** By the other phone's address and a name that the calling one has made up. */
const connections = new Map<string, ConnectionEvents>();
let wifi: WebSocket | undefined;
let unsent: string[] = [];

function enterWifi(): void {
  if (wifi || !browserPhone.now.isNearOthers) return;
  const backend = backendUrl.replace(/^http/, 'ws');
  const socket = new WebSocket(new URL(`/local-network?address=${ownAddress()}`, backend));
  wifi = socket;
  socket.onopen = () => unsent.splice(0).forEach((letter) => socket.send(letter));
  socket.onmessage = ({ data }) => read(String(data));
  socket.onclose = () => wifi === socket && leaveWifi();
}

function leaveWifi(): void {
  wifi?.close();
  wifi = undefined;
  unsent = [];
  [...connections.keys()].forEach(end);
}

browserPhone.on('localNetwork', (isNear) => {
  if (!isNear) leaveWifi();
  else if (accepting.size) enterWifi();
});

function tell(letter: string): void {
  if (wifi?.readyState === WebSocket.OPEN) wifi.send(letter);
  else unsent.push(letter);
}

function end(name: string): void {
  const events = connections.get(name);
  connections.delete(name);
  events?.ended();
}

function read(letter: string): void {
  const [from, call, what, ...words] = letter.split(' ');
  const name = `${from} ${call}`;
  if (!call) [...connections.keys()].filter((any) => any.startsWith(`${from} `)).forEach(end);
  else if (what === 'call') answer(name, Number(words[0]));
  else if (what === 'open') connections.get(name)?.opened?.();
  else if (what === 'text') connections.get(name)?.received(words.join(' '));
  else end(name);
}

function answer(name: string, port: number): void {
  const accept = accepting.get(port);
  if (accept) connections.set(name, accept(connectionOf(name)));
  tell(`${name} ${accept ? 'open' : 'end'}`);
}

const connectionOf = (name: string): Connection => ({
  write: (text) => connections.has(name) && tell(`${name} text ${text}`),
  close: () => connections.delete(name) && tell(`${name} end`),
});

export const sockets: Sockets = {
  connect(address, port, events) {
    const name = `${address} ${Math.random().toString(36).slice(2)}`;
    connections.set(name, events);
    enterWifi();
    if (wifi) tell(`${name} call ${port}`);
    else setTimeout(end, 0, name);
    return connectionOf(name);
  },
  async listen(port, accept) {
    if (accepting.has(port)) throw new Error('The port is taken');
    accepting.set(port, accept);
    enterWifi();
    return { port, close: () => void accepting.delete(port) };
  },
  ownAddress: async () => (browserPhone.now.isNearOthers ? ownAddress() : null),
};
