import { journey } from './harness';

journey('the voices are downloaded, one is heard and chosen, and it stays', async (phone) => {
  await phone.open('/profile');
  await phone.press('Continue as guest');
  await phone.press('Choose a voice');
  await phone.see(/Required for neural TTS voices/);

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
  await phone.until('Bella introduces herself with her own voice', async () =>
    (await phone.set.spoken()).some(
      ({ text, voice }) => /my name is Bella/.test(text) && voice === 'v1.0 2',
    ),
  );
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

  // Developers try out a new phone with it: it hears, and says the same with the chosen voice.
  await phone.set.link('mobile://goto?path=/dev/echo');
  await phone.control('Hold the button while speaking').hover();
  await phone.page.mouse.down();
  await phone.see('Release to send');
  await phone.set.hear('A weekend in Rome');
  await phone.see('A weekend in Rome');
  await phone.page.mouse.up();
  await phone.see('The chosen voice speaks, from a sound file.');
  await phone.until('George repeats it', async () =>
    (await phone.set.spoken()).some(
      ({ text, voice }) => text === 'A weekend in Rome' && voice === 'v1.0 26',
    ),
  );
  await phone.screenshot('echo');
});
