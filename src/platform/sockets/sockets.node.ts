import * as net from 'node:net';

import type { Sockets } from './sockets.types';
import { type Net, tcpSockets } from './tcpSockets';

export const sockets: Sockets = {
  ...tcpSockets(net as unknown as Net),
  ownAddress: async () => '127.0.0.1',
};
