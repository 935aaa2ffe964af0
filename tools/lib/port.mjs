import { createServer } from 'node:net';
import { Hint, wholeNumber } from './command.mjs';

const isFree = (port) =>
  new Promise((done) => {
    const probe = createServer();
    probe.once('error', (error) => done(error.code !== 'EADDRINUSE'));
    probe.listen(port, process.env.HOST || '127.0.0.1', () => probe.close(() => done(true)));
  });

/** The port of the setting PORT. Asked before the long work, so that nobody waits for a refusal. */
export async function checkPort(otherwise) {
  const port = wholeNumber('PORT', otherwise, { to: 65535 });
  if (await isFree(port)) return port;
  throw new Hint(
    `Port ${port} is in use by another program: stop that one, or choose another port, as in "PORT=${port + 1} npm start".`,
  );
}

/** The first free port from this one on. */
export async function nextFreePort(port) {
  while (!(await isFree(port))) port++;
  return port;
}
