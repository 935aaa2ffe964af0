import type { Server } from 'node:http';
import { type WebSocket, WebSocketServer } from 'ws';

/** Far above the longest line of a group, and whatever it replays at once. */
const LARGEST_LETTER = 4 * 1024 * 1024;

/**
 * The Wi-Fi of phones that are browsers: brings letters from one to another. A letter is an address
 * and what to tell there, which arrives with the address of who has sent it. An address alone says
 * that nobody is there any more. Answers what ends it.
 */
export function connectPhones(server: Server): () => void {
  const phones = new Map<string, WebSocket>();

  function leave(address: string): void {
    phones.get(address)?.terminate();
    if (phones.delete(address)) phones.forEach((other) => other.send(address));
  }

  const wifi = new WebSocketServer({
    server,
    path: '/local-network',
    maxPayload: LARGEST_LETTER,
  });
  wifi.on('connection', (phone, { url }) => {
    const address = new URL(url!, 'http://localhost').searchParams.get('address') ?? '';
    // A page that loads anew is the same phone, and may come before its former self has gone.
    leave(address);
    phones.set(address, phone);
    phone.on('message', (letter) => {
      const [to, ...words] = String(letter).split(' ');
      const other = phones.get(to);
      if (other) other.send([address, ...words].join(' '));
      else phone.send(to);
    });
    phone.on('error', () => phone.terminate());
    phone.on('close', () => phones.get(address) === phone && leave(address));
  });
  return () => phones.forEach((phone) => phone.terminate());
}
