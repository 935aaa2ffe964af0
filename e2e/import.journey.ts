/*
 * Turns whatever a traveller may already have into a trip: files, photos, the address of a post,
 * pasted text and a ticket. Each journey opens the form with `openForm`, agrees once to the terms,
 * gives its material and waits for the title of the trip. Refusals are provoked on the way, some
 * by the material itself and some by a backend told to misbehave once, so that the next attempt
 * can succeed.
 */
import { mkdtempSync, readFileSync, rmSync, truncateSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { AnyPhone } from './anyPhone';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import { answerProvider } from './phone';
import { signInAs } from './signInAs';

/**
 * A list of one, in the same shape as the photos further down, with the text as UTF-8 bytes. Type
 * and content are given separately so that they can contradict each other.
 */
const document = (name: string, mimeType: string, content: string) => [
  { name, mimeType, buffer: Buffer.from(content) },
];

async function openForm(phone: AnyPhone): Promise<void> {
  await phone.open();
  await phone.press('Already have a trip?');
}

/**
 * The title names no city and the first description is empty, so “3 days in Porto” has to come
 * from the other description or the heading.
 */
const POST = `<title>Maya on the road</title>
  <meta property="og:description" content="">
  <meta name="description" content="Three days in Porto">
  <h1 class="_ap3a">3 days in Porto: Ribeira and the port cellars, then the Serralves gardens, and on
    the last day a tram along the river to the sea</h1>`;

journey(
  'a file, some photos and a post become trips; what can’t says what to do',
  async (phone) => {
    await signInAs(phone, 'maya');
    await openForm(phone);
    await phone.press('I Agree & Continue');
    await phone.see('Maximum file size: PDF 50MB, Excel/TXT 10MB, photo 20MB');
    await phone.screenshot('import');

    const folder = mkdtempSync(join(tmpdir(), 'velmora-import-'));
    const large = join(folder, 'guide.pdf');
    // The right first bytes for a PDF, so that its size is what remains to be refused.
    writeFileSync(large, '%PDF-1.7');
    // Truncating to more than a file holds makes it longer, filled with zeros. This gives
    // 52,428,801 bytes, one above the limit of 50 MB, without building them in memory.
    truncateSync(large, 50 * 2 ** 20 + 1);
    await giveFiles(phone, 'Select File', large);
    await phone.see('File is too large. Maximum size is 50MB.');
    // Not before the refusal is seen: until then the app may still need the file.
    rmSync(folder, { recursive: true });
    await giveFiles(phone, 'Select File', document('plan.pdf', 'application/pdf', '<html></html>'));
    await phone.see(/^“plan.pdf” isn’t the kind of file its name says/);
    await phone.screenshot('import refused');
    await phone.press('Import URL');
    await phone.type('Import URL', 'https://www.instagram.com/p/Cx81bZ/');
    await phone.press('Import');
    await phone.see('We couldn’t read this page. Copy its text and paste it instead.');
    // The same post with another ending. Changing the address is enough to take the old error
    // away, before anything is imported again.
    await phone.type('Import URL', 'https://www.instagram.com/p/Cx81bZ/?img_index=1');
    await phone.seeNoMore('We couldn’t read this page. Copy its text and paste it instead.');

    // The same post, as a phone reads it.
    await phone.set.webPage(POST);
    await phone.press('Import');
    await phone.see('3 days in Porto');

    await openForm(phone);
    const plan = 'Lisbon, 3 to 5 May\nDay 1: Belém\n- 10:00 Belém Tower\nDay 2: LX Factory';
    await giveFiles(phone, 'Select File', document('May.txt', 'text/plain', plan));
    await phone.see('May.txt');
    await phone.screenshot('import file');
    const error = 'That file needs a password';
    // The status is 200 and just the body tells of an error, so an app that went by the status
    // alone would take this for a trip.
    const refusal = { match: '/trips/import', method: 'POST', status: 200, body: { error } };
    // Once: the second press of Import, with the file still chosen, gets through to the real
    // answer.
    await phone.tell('misbehave', { ...refusal, times: 1 });
    await phone.press('Import');
    await phone.see(error);
    await phone.screenshot('import refused by the backend');
    await phone.press('Import');
    await phone.see('3 days in Lisbon');

    await openForm(phone);
    const picture = await fetch(`${phone.address}/pictures/city/rome.png`);
    // One picture under three names, which is how the app can be asked to remove a particular one
    // of them.
    const buffer = Buffer.from(await picture.arrayBuffer());
    const photos = [1, 2, 3].map((day) => ({
      name: `rome-${day}.png`,
      mimeType: 'image/png',
      buffer,
    }));
    await giveFiles(phone, 'Choose Photos', photos);
    await phone.see('3/10 photos');
    await phone.press('Remove rome-3.png');
    await phone.see('2/10 photos');
    await phone.screenshot('import photos');
    await phone.press('Import');
    await phone.see(/in Rome/);
  },
  // No script runs on a page that is only read, and so neither do those that steer the browser.
  { expectedErrors: [/^Blocked script execution in 'about:srcdoc'/] },
);

// The guest's import is refused, and signing in has to carry the pasted text along. It is typed
// once and Import is pressed once; after the sign-in the trip appears with no more than another
// consent.
journey('who signs in at a guest’s limit gets the trip that was to be imported', async (phone) => {
  await phone.open('/my-trips');
  await phone.press('Continue as guest');
  await phone.see('No trips yet');
  await openForm(phone);
  await phone.press('I Agree & Continue');
  await phone.press('Paste Text');
  await phone.type('Paste Text', 'Lisbon, 3 to 5 May\nDay 1: Belém\nDay 2: LX Factory');
  const body = { error: 'Guests import one trip', upgrade_required: true };
  // Refuses just the first import. Were it to last, the one that follows the sign-in would fail
  // too.
  const refusal = { match: '/trips/import_text', method: 'POST', status: 422, body };
  await phone.tell('misbehave', { ...refusal, times: 1 });
  await phone.press('Import');
  await phone.see('Guests import one trip');
  await phone.press('Sign in');
  await phone.press('Continue with Google');
  await answerProvider(phone, /Noah/);
  await phone.press('I Agree & Continue');
  await phone.see('3 days in Lisbon');
});

journey('a pasted ticket tells when the flight is, on its day and to who asks', async (phone) => {
  await signInAs(phone, 'adam');
  await openForm(phone);
  await phone.press('I Agree & Continue');
  await phone.press('Paste Text');
  // Names two cities. The trip has to be in London, where the flight lands, and not in Lisbon,
  // where it starts.
  const ticket = 'TP 1352 Lisbon LIS - London LHR Fri 9 Apr 2027 18:30 - 21:20';
  await phone.type('Paste Text', ticket);
  await phone.press('Import');
  await phone.see('3 days in London');
  await phone.press(/^Details for Day 1/);
  await phone.see('TP 1352 — Arrival Flight Day');
  await phone.see('LIS 18:30 → LHR 21:20');
  await phone.screenshot('imported flight');

  // Asked away from the trip, so the answer has to find the flight in what was imported, with its
  // date and its hour of departure.
  await phone.open('/');
  await phone.type('Message', 'When is my flight?');
  await phone.press('Send');
  await phone.see(/^Your flight is TP 1352, on Friday, April 9, 2027 at 18:30/);
  await phone.screenshot('when is my flight');
});

journey(
  'a file and some photos that an Android phone offers become trips',
  async (phone) => {
    await signInAs(phone, 'maya');
    await openForm(phone);
    await phone.press('I Agree & Continue');
    // Whoever changes their mind is back where they were.
    await phone.press('Select File');
    // Encoded, since a raw line break would be dropped from a URL and the days would run together
    // in one line.
    const plan = encodeURIComponent('Lisbon, 3 to 5 May\nDay 1: Belém\nDay 2: LX Factory');
    // Set before the button is pressed, as the answer to the file dialog that it opens. The press
    // before this one had no such answer.
    await phone.set.choose({ path: `data:,${plan}`, fileName: 'May.txt', mimeType: 'text/plain' });
    await phone.press('Select File');
    await phone.see('May.txt');
    await phone.press('Import');
    await phone.see('3 days in Lisbon');

    await openForm(phone);
    const photo = (fileName: string) => ({
      path: `data:image/jpeg;base64,${readFileSync('e2e/pictures/page.jpg', 'base64')}`,
      fileName,
      mimeType: 'image/jpeg',
    });
    // Both names stand for the same picture. The first one says Rome and 4 days, as does the title
    // of the trip in the end.
    await phone.set.choose(photo('Rome-4-days.jpg'), photo('trains.jpg'));
    await phone.press('Choose Photos');
    await phone.see('2/10 photos');
    // A later choice adds to the earlier one and doesn't replace it: 2 and 1 make 3.
    await phone.set.choose(photo('menu.jpg'));
    await phone.press('Add photos');
    await phone.see('3/10 photos');
    await phone.press('Import');
    await phone.see('4 days in Rome');
  },
  { android: 'only' },
);
