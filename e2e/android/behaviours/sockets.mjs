// Connections between phones on one Wi-Fi: here they are all on this machine.
import { Buffer } from 'node:buffer';
import net from 'node:net';

const connectionOf = ({ localAddress, localPort, remoteAddress, remotePort, remoteFamily }) => {
  return { localAddress, localPort, remoteAddress, remotePort, remoteFamily };
};

export default function sockets({ emit }) {
  /** By the app's own numbers: those who listen, and connections. */
  const all = new Map();
  const says = (event, id, rest) => emit(event, { id, ...rest });
  const fails = (id, { message }) => says('error', id, { error: message });

  function follow(id, socket) {
    all.set(id, socket);
    socket.on('data', (data) => says('data', id, { data: data.toString('base64') }));
    socket.on('end', () => says('end', id));
    // The library keeps it to itself when a connection breaks off while it listens to it.
    socket.on('error', (error) => error.syscall === 'connect' && fails(id, error));
  }
  /** The library ends the app with it. */
  function known(id) {
    if (!all.has(id)) throw new Error(`No socket with id ${id}`);
    return all.get(id);
  }
  function end(id) {
    known(id).destroy();
    says('close', id, { hadError: false });
  }

  const TcpSockets = {
    connect(id, host, port) {
      const socket = net.connect({ host, port, allowHalfOpen: true });
      follow(id, socket);
      socket.on('connect', () => says('connect', id, { connection: connectionOf(socket) }));
    },
    listen(id, { port, host }) {
      let next = (1 + id) * 1000;
      const server = net.createServer({ allowHalfOpen: true }, (socket) => {
        const info = { id: next++, connection: connectionOf(socket) };
        says('connection', id, { info });
        follow(info.id, socket);
      });
      server.on('error', (error) => fails(id, error));
      server.listen({ port, host }, () => {
        all.set(id, server);
        const { address: localAddress, port: localPort, family: localFamily } = server.address();
        says('listening', id, { connection: { localAddress, localPort, localFamily } });
      });
    },
    write: (id, data, msgId) =>
      void known(id).write(Buffer.from(data, 'base64'), (error) => {
        says('written', id, { msgId, err: error?.message ?? null });
        if (error) fails(id, error);
      }),
    end,
    destroy: end,
    close(id) {
      known(id).close();
      all.delete(id);
    },
  };
  return { turbo: { TcpSockets }, expo: { OwnAddress: { read: () => '127.0.0.1' } } };
}
