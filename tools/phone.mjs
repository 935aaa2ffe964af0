// Goes through the Android app by hand, in Node: node tools/phone.mjs
import { once } from 'node:events';
import { start } from 'node:repl';
import { androidForm } from './lib/androidForm.mjs';
import { startBackend } from './lib/backend.mjs';
import { command } from './lib/command.mjs';
import { inOwnFolder } from './lib/ownFolder.mjs';
import { preparePackages } from './lib/packages.mjs';

await command(async () => {
  await preparePackages();
  await inOwnFolder(async (folder) => {
    // PORT 0 names no fixed port, so the phones get the address from what the started backend
    // answers.
    const { address } = await startBackend({ PORT: '0', DATA: folder });
    const tsx = await import('tsx/cjs/api');
    const { AndroidPhones } = tsx.require('../e2e/androidPhone.ts', import.meta.url);
    const phones = new AndroidPhones(await androidForm(), folder, address, []);
    const phone = await phones.add();
    console.log("Such as: await phone.press('My Trips'); then: await phone.shown()");
    const prompt = start();
    // Lines typed at the prompt see only its context, so both objects are put there by name.
    Object.assign(prompt.context, { phone, phones });
    // start() returns at once. Without this wait the phones would be closed while somebody still
    // types.
    await once(prompt, 'exit');
    await phones.close();
  });
});
