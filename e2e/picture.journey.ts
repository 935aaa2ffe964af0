/*
 * Translates photographed text, from choosing a picture to the result, its speech and its place in
 * the history. The first two journeys give real picture files to the browser and need the
 * assistant downloaded before anything is translated. The last runs on Android alone and sets by
 * hand what the text reader answers, so it checks what the app says when reading or translating
 * fails. `openWithAssistant` serves both kinds of phone and leaves the screen ready for a picture.
 */
import type { AnyPhone } from './anyPhone';
import { giveFiles } from './giveFiles';
import { journey } from './harness';
import type { Phone } from './phone';

const choosePhoto = (phone: Phone, name: string) =>
  giveFiles(phone, 'Gallery', `e2e/pictures/${name}.jpg`);

async function openWithAssistant(phone: AnyPhone) {
  await phone.open('/');
  await phone.press(/^Translate/);
  await phone.press(/^Picture Translation/);
  // Nobody on this phone translates yet.
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
  // The first visit only led to the download. With that done, the same entry is taken again to
  // reach the pictures.
  await phone.press(/^Picture Translation/);
  await phone.press('Skip');
}

journey('a Chinese menu says what its dishes are, and what is in them', async (phone) => {
  await phone.set.room({ memory: 8, storage: 20 });
  await openWithAssistant(phone);
  await phone.screenshot('picture empty');

  await choosePhoto(phone, 'chineseMenu');
  await phone.see(/Spicy chicken with peanuts/);
  await phone.see(/Contains.*peanut/i);
  await phone.screenshot('picture menu');
  // Each dish may have its own Listen, and `press` insists on a single control, so the first is
  // clicked directly.
  await phone.control('Listen').first().click();
  await phone.until('a dish is heard', async () => (await phone.set.spoken()).length > 0);

  // Another language takes the place of the first.
  await phone.press(/^Target Language/);
  await phone.press('Español, Spanish');
  // The new text is awaited before the old one is checked; otherwise a screen that is empty in
  // between would pass for a translation.
  await phone.see(/Pollo picante con cacahuetes/);
  await phone.seeNoMore(/Spicy chicken with peanuts/);

  await phone.open('/translation-history');
  // The history is searched for the English result, although Spanish was shown last: changing the
  // language must not cost the earlier entry.
  await phone.press(/Spicy chicken with peanuts/);
  await phone.see(/Contains.*peanut/i);
  await phone.screenshot('picture from the history');
});

journey('a blurred photo says what to do, and the next one is read', async (phone) => {
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.open('/picture-translate');
  await phone.press('Skip');
  await choosePhoto(phone, 'chineseMenu');
  // Here the picture comes first and the download is offered from its screen, the other way round
  // from `openWithAssistant`.
  await phone.press('Download the assistant');
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
  await choosePhoto(phone, 'blurred');
  await phone.see(/sharper photo|clearer photo/);
  await phone.screenshot('picture blurred');
  // The menu was read from Chinese; after the swap the sign has to come out in Chinese.
  await phone.press('Swap languages');
  await choosePhoto(phone, 'sign');
  await phone.see(/海滩关闭/);
});

journey(
  'the phone reads a photo, and says why nobody translates it',
  async (phone) => {
    await openWithAssistant(phone);
    const photo = { path: 'data:,photo', fileName: 'sign.jpg', mimeType: 'image/jpeg' };
    // The reading and the photo are set before Gallery is pressed, since the press sets off both.
    // The picture's content doesn't matter: the text comes from `reading`, either as a string or
    // as an error.
    const give = async (reading: Parameters<typeof phone.set.readPhoto>[0]) => {
      await phone.set.readPhoto(reading);
      await phone.set.choose(photo);
      await phone.press('Gallery');
    };
    await give({ error: 'Waiting for the text optional module to be downloaded' });
    await phone.see(/^The text reader is still getting ready/);
    await give('Praia fechada');
    await phone.see('Praia fechada');
    // Nothing native runs here, the assistant's engine included.
    await phone.see(/^The assistant couldn’t start/);
  },
  { android: 'only' },
);
