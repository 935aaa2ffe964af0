/*
 * Starts the server, warms up its data and closes it on a signal; a failed start prints one
 * sentence and exits with 1.
 */
import { prepareWords } from './changes/read/words/prepareWords';
import { prepareMaps } from './invented/land/prepareMaps';
import { preparePlaces } from './places/placeIndex';
import { readSettings } from './settings';
import { startServer } from './startServer';

async function main() {
  const server = await startServer(readSettings(process.env));
  console.log(`Velmora is at ${server.origin}`);
  // Not awaited, so the server already answers meanwhile; the three steps still run in this order.
  void prepareMaps().then(preparePlaces).then(prepareWords);
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void server.close().then(() => process.exit(0)));
  }
}

const sentences: Record<string, string> = {
  EADDRINUSE: 'The port is taken: set PORT to another one, or to 0 for any free port.',
  EACCES: "The server's data can't be written: set DATA to a folder of your own.",
};
const causes: Record<string, string> = {
  EPERM: 'EACCES',
  EROFS: 'EACCES',
  SQLITE_CANTOPEN: 'EACCES',
  SQLITE_READONLY: 'EACCES',
};

main().catch(({ code = '', message }: NodeJS.ErrnoException) => {
  // EROFS becomes EACCES and gets its sentence; a code without one shows the error's own message.
  console.error(sentences[causes[code] ?? code] ?? message);
  process.exit(1);
});
