import { prepareMaps } from './map/prepareMaps';
import { readSettings } from './settings';
import { startServer } from './startServer';

async function main() {
  const server = await startServer(readSettings(process.env));
  console.log(`Velmora is at ${server.origin}`);
  void prepareMaps();
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => void server.close().then(() => process.exit(0)));
  }
}

main().catch((error: NodeJS.ErrnoException) => {
  const taken = error.code === 'EADDRINUSE';
  console.error(
    taken
      ? 'The port is taken: set PORT to another one, or to 0 for any free port.'
      : error.message,
  );
  process.exit(1);
});
