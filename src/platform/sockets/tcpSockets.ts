import type { Connection, ConnectionEvents, Sockets } from './sockets.types';

type On = (event: string, listener: (told: any) => void) => unknown;

interface TcpSocket {
  on: On;
  setEncoding(encoding: 'utf8'): unknown;
  write(text: string, encoding: 'utf8', written: () => void): unknown;
  destroy(): unknown;
}

interface TcpServer {
  on: On;
  listen(options: { port: number; host: string }, listening: () => void): unknown;
  address(): { port: number };
  close(): unknown;
}

/** Node's own module, and what the phone has in its shape. */
export interface Net {
  createConnection(
    options: { host: string; port: number; connectTimeout: number },
    connected: () => void,
  ): TcpSocket;
  createServer(accept: (socket: TcpSocket) => void): TcpServer;
}

/** The phone's library tries two addresses at a time, and each would take minutes to give up. */
const CONNECT_TIMEOUT = 6000;

class TcpConnection implements Connection {
  private isClosed = false;
  private unsent = 0;

  constructor(
    private readonly socket: TcpSocket,
    private isOpen: boolean,
  ) {}

  follow({ opened, received, ended }: ConnectionEvents): void {
    const end = () => {
      if (this.isClosed) return;
      this.isClosed = true;
      ended();
    };
    this.socket.setEncoding('utf8');
    this.socket.on('data', (text: string) => this.isClosed || received(text));
    this.socket.on('error', end);
    this.socket.on('close', end);
    if (this.isOpen) return;
    this.socket.on('connect', () => {
      this.isOpen = true;
      if (this.isClosed) this.leave();
      else opened?.();
    });
  }

  write(text: string): void {
    if (this.isClosed || !this.isOpen) return;
    this.unsent++;
    this.socket.write(text, 'utf8', () => {
      this.unsent--;
      if (this.isClosed) this.leave();
    });
  }

  close(): void {
    this.isClosed = true;
    this.leave();
  }

  /**
   * The phone's library throws away what is still to be written, and ends the app when a connection
   * is destroyed before it has begun.
   */
  private leave(): void {
    if (this.isOpen && !this.unsent) this.socket.destroy();
  }
}

export const tcpSockets = (net: Net): Pick<Sockets, 'connect' | 'listen'> => ({
  connect(host, port, events) {
    const options = { host, port, connectTimeout: CONNECT_TIMEOUT };
    const connection = new TcpConnection(
      net.createConnection(options, () => undefined),
      false,
    );
    connection.follow(events);
    return connection;
  },
  listen: (port, accept, failed) =>
    new Promise((resolve, reject) => {
      const server = net.createServer((socket) => {
        const connection = new TcpConnection(socket, true);
        connection.follow(accept(connection));
      });
      let isListening = false;
      // The phone's library tells the words alone.
      server.on('error', (told: Error | string) => {
        const error = told instanceof Error ? told : new Error(told);
        if (isListening) failed(error);
        else reject(error);
      });
      server.listen({ port, host: '0.0.0.0' }, () => {
        isListening = true;
        resolve({ port: server.address().port, close: () => void server.close() });
      });
    }),
});
