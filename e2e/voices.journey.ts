import type { AnyPhone } from './anyPhone';
import { journey } from './harness';

/** `voice` is the version of the voices, and its number among them. */
const hear = (phone: AnyPhone, voice: string, words: RegExp) =>
  phone.until(`voice ${voice} says ${words}`, async () =>
    (await phone.set.spoken()).some((said) => said.voice === voice && words.test(said.text)),
  );

async function openVoices(phone: AnyPhone): Promise<void> {
  await phone.open('/profile');
  await phone.press('Continue as guest');
  await phone.press('Choose a voice');
  await phone.see(/Required for neural TTS voices/);
}

journey(
  'the voices are downloaded, one is heard and chosen, and it stays',
  async (phone) => {
    await openVoices(phone);
    // One download is called off, the next one fails, and the third goes on from there.
    await phone.tell('misbehave', { match: '/models/', bytesPerSecond: 400 });
    await phone.press('Download Voice Pack');
    await phone.see(/^Downloading Voice Pack/);
    await phone.screenshot('voices on the way');
    await phone.press('Cancel');
    await phone.behave();
    await phone.tell('misbehave', { match: '/models/', damage: true });
    await phone.press('Download Voice Pack');
    await phone.see('Download Failed');
    await phone.press('OK');
    await phone.behave();
    await phone.press('Download Voice Pack');
    await phone.seeNoMore(/Voice Pack/);

    await phone.press('Hear Bella');
    await hear(phone, 'v1.0 2', /my name is Bella/);
    await phone.press('Choose Bella');
    await phone.see('English voice is set to use Bella');
    await phone.press('OK');
    await phone.see('English (US) voice');
    await phone.screenshot('voice chosen');

    await phone.open('/voice-choice');
    await phone.see('English (US) voice');
    await phone.press('Choose George');
    await phone.press('OK');
    await phone.see('English (UK) voice');
    await phone.seeNoMore('English (US) voice');

    // It answers too, also without a network.
    await phone.offline();
    await phone.open('/');
    await phone.press(/^Voice replies muted/);
    await phone.type('Message', 'How are my downloads going?');
    await phone.press('Send');
    await hear(phone, 'v1.0 26', /Nothing is downloading/);
  },
  { android: true },
);

journey('developers try out a new phone: it repeats what it hears', async (phone) => {
  await openVoices(phone);
  await phone.press('Download Voice Pack');
  await phone.seeNoMore(/Voice Pack/);
  await phone.press('Choose George');
  await phone.press('OK');
  await phone.set.link('mobile://goto?path=/dev/echo');
  await phone.control('Hold the button while speaking').hover();
  await phone.page.mouse.down();
  await phone.see('Release to send');
  await phone.set.hear('A weekend in Rome');
  await phone.see('A weekend in Rome');
  await phone.page.mouse.up();
  await phone.see('The chosen voice speaks, from a sound file.');
  await hear(phone, 'v1.0 26', /^A weekend in Rome$/);
  await phone.screenshot('echo');
});
