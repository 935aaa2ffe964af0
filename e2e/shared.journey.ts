/*
 * Hands photos, links, files and texts to the app as another app would, through phone.set.share,
 * and follows them until they become a trip or are turned down. What is shared has to outlast the
 * steps in between, such as a sign-in, a consent or a failed request.
 */
import { readFileSync } from 'node:fs';
import { journey } from './harness';
import { signInAs } from './signInAs';

/**
 * Puts the picture itself into the path as a data URL. The file is looked up from the working
 * directory, so the tests have to be started in the folder that contains e2e.
 */
const photo = (name: string, fileName: string) => ({
  path: `data:image/jpeg;base64,${readFileSync(`e2e/pictures/${name}.jpg`, 'base64')}`,
  fileName,
  mimeType: 'image/jpeg',
});

journey(
  'five photos that another app shares become one trip',
  async (phone) => {
    await signInAs(phone, 'maya');
    await phone.open();
    // The first and the last are the same picture under the same name, yet five are expected:
    // duplicates are counted, not merged.
    const files = [
      photo('page', 'Lisbon-3-days.jpg'),
      photo('timetable', 'trains.jpg'),
      photo('sign', 'beach.jpg'),
      photo('menu', 'menu.jpg'),
      photo('page', 'Lisbon-3-days.jpg'),
    ];
    await phone.set.share({ files });
    await phone.see('5 Shared Images');
    await phone.screenshot('shared photos');
    await phone.press('Import 5 Images');
    await phone.press('I Agree & Continue');
    await phone.see('3 days in Lisbon');
    await phone.press('Back');
    await phone.see('Plan Trip');
    // Once imported, the photos must not be offered again on the way back.
    await phone.seeNoMore('5 Shared Images');
  },
  { android: true },
);

journey(
  'a link that is shared while signed out is imported after the sign-in, at the second try',
  async (phone) => {
    await phone.open();
    await phone.set.share('Look at this: https://www.medium.com/blog/3-days-in-porto.html');
    await phone.see('Sign In Required');
    await phone.screenshot('shared signed out');
    await phone.press('Sign in');
    await phone.continueWithGoogle('Maya');
    // Set after the sign-in and before the consent, so that the import is the request that fails.
    // The link must still be known for "Try again", as nothing is shared a second time.
    await phone.tell('misbehave', { match: '/trips/import', method: 'POST', refuse: true });
    await phone.press('I Agree & Continue');
    await phone.see(/^Network connection failed/);
    await phone.behave();
    await phone.press('Try again');
    await phone.see('3 days in Porto');
  },
  { android: true, expectedErrors: [/ERR_EMPTY_RESPONSE/] },
);

journey('what is no trip says why, and a text waits for a press', async (phone) => {
  await signInAs(phone, 'maya');
  await phone.open();
  // Any page can name an address of the app.
  await phone.open('/share-import?shared=1&pendingImportUrl=https://a.example/3-days-in-porto');
  await phone.until('it has gone', async () => !phone.page.url().includes('share-import'));

  // Comes without a type, so the name is all that tells what it is.
  await phone.set.share({ files: [{ path: 'data:,a', fileName: 'a.docx' }] });
  await phone.see('Unknown file type: a.docx');
  await phone.press('Close');
  await phone.seeNoMore('Content Not Supported');

  // Name and type both claim a PDF, but the content is a few letters of text.
  const pdf = { path: 'data:,no-pdf', fileName: 'plan.pdf', mimeType: 'application/pdf' };
  await phone.set.share({ files: [pdf] });
  await phone.see(/isn’t the kind of file/);
  await phone.screenshot('shared pretender');

  // It takes the place of what became no trip.
  await phone.set.share('Porto in 3 days: Ribeira, port cellars, Serralves');
  await phone.see('Shared Text');
  await phone.screenshot('shared text');
  // Up to here the text is only shown; the import, and the question about AI before it, follow
  // this press.
  await phone.press('Create Trip');
  await phone.press('I Agree & Continue');
  await phone.see('3 days in Porto');
});
