import { mkdirSync } from 'node:fs';
import type { Server } from 'node:http';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { createAdaptorServer } from '@hono/node-server';
import { createApp } from './app';
import type { Backend } from './core/backend';
import { keptDatabase } from './core/keptDatabase';
import { openStates } from './core/stateOf';
import { connectPhones } from './localNetwork/connectPhones';

export interface ServerOptions {
  /** 0 takes any free port. */
  port: number;
  host?: string;
  /** Folder of the database. */
  data: string;
  /** Folder of the exported browser form. */
  web: string;
  /** How long the planning of a trip takes, or of one chapter of a long trip. */
  planSeconds: number;
  /** Whether callers may steer the server; by default only when no other machine can reach it. */
  dev?: boolean;
}

export interface RunningServer {
  origin: string;
  port: number;
  close: () => Promise<void>;
}

export async function startServer(options: ServerOptions): Promise<RunningServer> {
  const { port, host = '127.0.0.1', data, web, planSeconds } = options;
  const dev = options.dev ?? /^(localhost|::1|127\..+)$/.test(host);
  mkdirSync(data, { recursive: true });

  let ahead = 0;
  const now = () => Date.now() + ahead;
  const database = keptDatabase(join(data, 'velmora.db'), now);
  const backend: Backend = {
    now,
    moveClock: (time) => void (ahead = time - Date.now()),
    database,
    planningTime: planSeconds * 1000,
  };
  openStates(backend);

  const server = createAdaptorServer({
    fetch: createApp(backend, { web, dev }).fetch,
    // After Node's own 5 seconds, a busy machine cuts a connection that a call is already on.
    serverOptions: { keepAliveTimeout: 65_000 },
  });
  await new Promise<void>((resolve, reject) => {
    server.once('error', reject);
    server.listen(port, host, resolve);
  }).catch((error: unknown) => {
    database.close();
    throw error;
  });

  const partPhones = connectPhones(server as Server);
  const taken = (server.address() as AddressInfo).port;
  return {
    origin: `http://${host}:${taken}`,
    port: taken,
    close: () =>
      new Promise((resolve) => {
        server.close(() => {
          database.close();
          resolve();
        });
        partPhones();
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}
