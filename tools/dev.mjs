// npm run dev: the app and the backend, both following changes of their sources.
import { startBackend } from './lib/backend.mjs';
import { command } from './lib/command.mjs';
import { preparePackages } from './lib/packages.mjs';
import { checkPort, nextFreePort } from './lib/port.mjs';
import { bin, launch } from './lib/processes.mjs';

await command(async () => {
  const port = await checkPort(8090);
  await preparePackages();
  const backend = await startBackend({ PORT: String(port) }, { reload: true });
  const metro = await nextFreePort(8081);
  console.log(
    `The backend is at ${backend.address}, the app at http://localhost:${metro}. Its first page takes a minute.`,
  );
  const app = launch([bin('expo'), 'start', '--localhost', '--port', String(metro)], {
    env: {
      API_URL: process.env.API_URL || backend.address,
      EXPO_NO_TELEMETRY: '1',
      EXPO_NO_DEPENDENCY_VALIDATION: '1',
      EXPO_NO_TYPESCRIPT_SETUP: '1',
    },
    stdio: 'inherit',
  });
  return app.ended;
});
