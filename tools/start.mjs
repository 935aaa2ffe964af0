// npm start: the app in a browser, with a backend of its own, on one address.
import { command } from './lib/command.mjs';
import { startBackend } from './lib/backend.mjs';
import { browserForm } from './lib/browserForm.mjs';
import { preparePackages } from './lib/packages.mjs';
import { checkPort } from './lib/port.mjs';

await command(async () => {
  const port = await checkPort(8090);
  await preparePackages();
  const backend = await startBackend({ PORT: String(port), WEB: await browserForm() });
  console.log(`Velmora is ready: open ${backend.address} in a browser. Ctrl+C stops it.`);
  return backend.ended;
});
