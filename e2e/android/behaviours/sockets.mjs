// Sockets between phones of one Wi-Fi: real ones, on this machine.
import { Buffer } from 'node:buffer';
import net from 'node:net';

const HERE = '127.0.0.1';

const endsOf = ({ localPort, remotePort }) => {
  const remote = { remoteAddress: HERE, remotePort, remoteFamily: 'IPv4' };
  return { localAddress: HERE, localPort, ...remote };
};

export default function sockets({ emit, tell }) {
  const open = new Map();
  let isNearOthers = true;
  let accepted = 5000;
  /** The library looks for them on threads of its own, where an error ends the app. */
  const at = (id, work) => {
    if (open.has(id)) work(open.get(id));
    else tell('CRASH', `No socket with id ${id}`);
  };
  const destroy = (id) => at(id, (socket) => socket.destroy());
  const failing = (id) => (error) => emit('error', { id, error: error.message });
  // One that has ended stays known: the app may end it once more.
  const follow = (id, socket) => {
    open.set(id, socket);
    socket.on('data', (data) => emit('data', { id, data: data.toString('base64') }));
    socket.on('end', () => emit('end', { id }));
    socket.on('close', (hadError) => emit('close', { id, hadError }));
  };
  const TcpSockets = {
    connect(id, host, port) {
      if (!isNearOthers) return failing(id)(new Error('Network is unreachable'));
      const socket = net.connect({ host, port }, () => {
        follow(id, socket);
        emit('connect', { id, connection: endsOf(socket) });
      });
      socket.on('error', failing(id));
    },
    listen(id, { port }) {
      const server = net.createServer((socket) => {
        const client = (accepted += 1);
        follow(client, socket.on('error', failing(client)));
        emit('connection', { id, info: { id: client, connection: endsOf(socket) } });
      });
      open.set(id, server.on('error', failing(id)));
      server.listen(port, HERE, () => {
        const { port: localPort } = server.address();
        const connection = { localAddress: '0.0.0.0', localPort, localFamily: 'IPv4' };
        emit('listening', { id, connection });
      });
    },
    write(id, data, msgId) {
      const written = (error) => emit('written', { id, msgId, err: error?.message ?? null });
      at(id, (socket) => socket.write(Buffer.from(data, 'base64'), written));
    },
    end: destroy,
    destroy,
    close(id) {
      at(id, (server) => server.close());
      open.delete(id);
    },
  };
  return {
    /** Whether other phones on the same Wi-Fi are in reach. */
    steering: { localNetwork: (on) => void (isNearOthers = on) },
    turbo: { TcpSockets },
    expo: { OwnAddress: { read: () => HERE } },
  };
}
