/*
 * Takes papers through the app's document folder: put in, renamed, read without a network, passed
 * to another app, deleted, and carried to a second phone of the same account. `add` makes small
 * files in memory, the app lists them without their extension, and `closeDocument` shuts whichever
 * one was opened. Since the screen can't prove that a file is stored or gone, `keptFiles` reads
 * the browser's own file storage, and `until` waits on the number of names it returns. Sign-in has
 * to come before `openDocuments`, which starts at the traveller's list of trips.
 */
import { addStop } from './addStop';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import type { Phone } from './phone';
import { saveTrip } from './saveTrip';
import { handOver, signInAs } from './signInAs';

/**
 * Ends only once the line on privacy shows, so a caller may act on the folder at once. The last
 * journey also calls it with the network off.
 */
async function openDocuments(phone: Phone): Promise<void> {
  await phone.open('/my-trips');
  await phone.press('More actions: 4 days in Lisbon');
  await phone.press('Documents');
  await phone.see('Only you can see these documents.');
}

/**
 * Searches inside the dialog with the document's name, so that a Close elsewhere on the screen is
 * never taken for this one.
 */
const closeDocument = (phone: Phone, name: string) =>
  phone.page.getByRole('dialog', { name }).getByRole('button', { name: 'Close' }).click();

interface Paper {
  name: string;
  mimeType: string;
  content: string;
}

/**
 * Playwright takes a file from memory as name, type and bytes, so `content` is split off and goes
 * in as `buffer`.
 */
const add = (phone: Phone, button: string, { content, ...file }: Paper) =>
  giveFiles(phone, button, { ...file, buffer: Buffer.from(content) });

/** Names of files in the folder of private papers. */
const keptFiles = (phone: Phone): Promise<string[]> =>
  phone.page.evaluate(async () => {
    // This function runs in the page and can use nothing from this module; only the finished list
    // of names comes back.
    const found: string[] = [];
    // Goes down into folders of any depth but keeps bare names, so equal names in two folders
    // count as two files.
    const look = async (folder: FileSystemDirectoryHandle): Promise<void> => {
      for await (const entry of folder.values())
        if (entry.kind === 'directory') await look(entry);
        else found.push(entry.name);
    };
    const root = await navigator.storage.getDirectory();
    // Without `create`, a folder that isn't there rejects. The `catch` turns that into an empty
    // list, so "never stored" and "all removed" both count as zero.
    await root
      .getDirectoryHandle('documents')
      .then((documents) => documents.getDirectoryHandle('trip-documents'))
      .then(look)
      .catch(() => undefined);
    return found;
  });

journey('a passport put in at home is read on the plane, and by nobody else', async (phone) => {
  await signInAs(phone, 'maya');
  await openDocuments(phone);
  await phone.see(/^No documents yet/);
  await phone.screenshot('documents empty');
  const passport = { name: 'passport.txt', mimeType: 'text/plain', content: 'Passport C01X00T47' };
  await add(phone, 'Choose File', passport);
  await phone.see('Identifying…');
  // Moves the clocks of app and backend on by three seconds instead of waiting them out, so that
  // the identifying can end.
  await phone.letPass(3000);
  await phone.see(/^Passport · .18/);
  await phone.press('Rename: passport');
  await phone.type('Document name', 'Maya’s passport');
  await phone.press('Save');
  await phone.see('Maya’s passport');
  await phone.press('Invoice');
  await phone.see(/^Receipts and invoices are read/);
  // The size isn't set back, so the later screenshots of this journey are small ones too.
  await phone.page.setViewportSize({ width: 360, height: 640 });
  await phone.screenshot('documents small');

  await phone.offline();
  // A fresh start while offline: the trip, the folder and the new name must come from what the
  // device kept, not from the memory of the page before.
  await phone.open('/my-trips');
  await phone.press(/^4 days in Lisbon.*Check In · Documents/);
  await phone.press('Documents');
  await phone.see('Offline — showing documents saved on this device');
  await phone.screenshot('documents offline');
  await phone.press('Maya’s passport');
  await phone.see('Passport C01X00T47');
  await phone.screenshot('document on the plane');
  await closeDocument(phone, 'Maya’s passport');
  await phone.online();
  await phone.seeNoMore(/^Offline/);

  await handOver(phone);
  // A name missing from the screen would not prove the file is gone, so the wait is for the
  // storage itself to list nothing.
  await phone.until('the passport has left', async () => !(await keptFiles(phone)).length);
});

journey('a photo is shown, a ticket as PDF goes to another app, and both can go', async (phone) => {
  await signInAs(phone, 'maya');
  await openDocuments(phone);
  await giveFiles(phone, 'Choose Photo', 'e2e/pictures/sign.jpg');
  await phone.press('sign');
  await phone.page.getByRole('img', { name: 'sign' }).waitFor();
  await phone.screenshot('document photo');
  await closeDocument(phone, 'sign');

  const ticket = { name: 'Ticket Porto.pdf', mimeType: 'application/pdf', content: '%PDF-1.4' };
  await add(phone, 'Choose File', ticket);
  await phone.press('Ticket Porto');
  await phone.see(/^This file type cannot be previewed here/);
  await phone.screenshot('document pdf');
  // Listening begins before the click and is awaited after it; a download that started earlier
  // would be missed.
  const download = phone.page.waitForEvent('download');
  await phone.control('Open in another app').last().click();
  const name = (await download).suggestedFilename();
  // The other app must get the full file name: "Ticket Porto", as the list shows it, would fail
  // here for want of ".pdf".
  if (name !== ticket.name) throw new Error(`Another app gets ${name}`);
  await closeDocument(phone, 'Ticket Porto');

  await phone.press('Delete: Ticket Porto');
  await phone.confirm('Delete');
  await phone.seeNoMore('Ticket Porto');
  // Two files went in and one was deleted, so one is left: the photo's.
  await phone.until('its copy has gone', async () => (await keptFiles(phone)).length === 1);
});

journey(
  'a saved trip has what is added on another phone, online and on the plane',
  async (home) => {
    const away = await home.another();
    for (const phone of [home, away]) await signInAs(phone, 'maya');
    await openDocuments(home);
    await add(home, 'Choose File', {
      name: 'visa.txt',
      mimeType: 'text/plain',
      content: 'Visa 47',
    });
    await home.see('visa');

    await away.open('/my-trips');
    await away.page.getByRole('button', { name: 'View Trip' }).first().click();
    await away.press('More actions');
    await away.press('Save for offline use');
    await saveTrip(away);
    await away.press(/^Details for Day 2\b/);
    await away.see('Day 2 of 4');

    // Added after the other phone saved the trip, whereas the visa was there before. The saved
    // copy has to catch up with this one.
    await add(home, 'Choose File', { name: 'fado.txt', mimeType: 'text/plain', content: 'Row 3' });
    await home.see('fado');
    // `open` puts the address in front itself, so only path and query are handed over. Both phones
    // then stand on day 2, and Next takes each to day 3.
    const { pathname, search } = new URL(away.page.url());
    await home.open(pathname + search);
    await home.press('Next');
    await home.see('Day 3 of 4');
    await addStop(home, 'Aunt Rosa');
    await home.see('Aunt Rosa');
    await away.press('Next');
    await away.see('Aunt Rosa');

    // Losing the network and getting it straight back lets the app notice a return; the ten
    // seconds after it give its timers their turn.
    await away.offline();
    await away.online();
    await away.letPass(10_000);
    // Both files must be stored before the network goes for good, as the loop below reads their
    // words offline.
    await away.until('both are here', async () => (await keptFiles(away)).length === 2);
    await away.offline();
    await openDocuments(away);
    for (const [name, words] of [
      ['visa', 'Visa 47'],
      ['fado', 'Row 3'],
    ]) {
      await away.press(name);
      await away.see(words);
      await closeDocument(away, name);
    }
  },
);
