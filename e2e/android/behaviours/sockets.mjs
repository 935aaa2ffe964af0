// Connections between phones on one Wi-Fi: here they are all on this machine.
import { Buffer } from 'node:buffer';
import net from 'node:net';

const ADDRESS = '127.0.0.1';

export default function sockets({ emit }) {
  /** By the app's own numbers: those who listen, and connections. */
  const all = new Map();
  const tell = (event, id, rest) => emit(event, { id, ...rest });
  const connection = ({ localPort, remotePort }) => {
    const addresses = { localAddress: ADDRESS, remoteAddress: ADDRESS, remoteFamily: 'IPv4' };
    return { ...addresses, localPort, remotePort };
  };

  function follow(id, socket) {
    all.set(id, socket);
    socket.on('data', (data) => tell('data', id, { data: data.toString('base64') }));
    socket.on('end', () => tell('end', id));
    socket.on('error', ({ message }) => tell('error', id, { error: message }));
    socket.on('close', (hadError) => tell('close', id, { hadError }));
  }
  /** The library ends the app with it. */
  function known(id) {
    if (!all.has(id)) throw new Error(`No socket with id ${id}`);
    return all.get(id);
  }
  const end = (id) => void known(id).destroy();

  const TcpSockets = {
    connect(id, host, port) {
      const socket = net.connect({ host, port, allowHalfOpen: true });
      follow(id, socket);
      socket.on('connect', () => tell('connect', id, { connection: connection(socket) }));
    },
    listen(id, { port, host }) {
      let next = (1 + id) * 1000;
      const server = net.createServer({ allowHalfOpen: true }, (socket) => {
        const info = { id: next++, connection: connection(socket) };
        tell('connection', id, { info });
        follow(info.id, socket);
      });
      all.set(id, server);
      server.on('error', ({ message }) => tell('error', id, { error: message }));
      server.listen({ port, host }, () => {
        const { address: localAddress, port: localPort } = server.address();
        const own = { localAddress, localPort, localFamily: 'IPv4' };
        tell('listening', id, { connection: own });
      });
    },
    write: (id, data, msgId) =>
      void known(id).write(Buffer.from(data, 'base64'), (error) =>
        tell('written', id, { msgId, err: error?.message ?? null }),
      ),
    end,
    destroy: end,
    close: (id) => void known(id).close(),
  };
  return { turbo: { TcpSockets }, expo: { OwnAddress: { read: () => ADDRESS } } };
}
