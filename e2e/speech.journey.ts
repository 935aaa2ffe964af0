import { journey } from './harness';
import type { Phone } from './phone';

async function dictate(phone: Phone, words: string): Promise<void> {
  await phone.press('Speak');
  await phone.see('Listening…');
  await phone.set.hear(words);
  await phone.see(words.split(' ').slice(0, 2).join(' '));
  await phone.set.advance(3000);
  await phone.press('Stop recording');
}

const written = (phone: Phone) =>
  phone.page.getByRole('textbox', { name: /Where would you like to go/ }).inputValue();

journey('a trip is asked for by voice, and the voice works without a network', async (phone) => {
  await dictate(phone, 'Four days in Lisbon with food');
  await phone.until('the words are written', async () =>
    /^Four days in Lisbon with food/.test(await written(phone)),
  );
  await phone.press('Plan Trip');
  await phone.see('4 days in Lisbon');

  // The download is paused, the app ends, and one byte of what follows is wrong.
  await phone.open('/profile');
  await phone.press('Continue as guest');
  await phone.press(/^Voice without internet/);
  await phone.tell('misbehave', { match: '/models/', bytesPerSecond: 400 });
  await phone.press(/^Download\b/);
  await phone.press('Pause');
  await phone.see(/^Paused/);
  await phone.open('/profile');
  await phone.behave();
  await phone.tell('misbehave', { match: '/models/', damage: true });
  await phone.press(/^Voice without internet/);
  await phone.press('Resume');
  await phone.see(/damaged|failed|try again/i);
  await phone.behave();
  await phone.press(/^Download\b/);
  await phone.see(/works on this phone without a signal/);
  await phone.screenshot('voice saved');

  await phone.offline();
  await phone.open('/plan');
  // The app may have ended before it knew of the trip, and then has the request still there.
  await phone.type(/Where would you like to go/, '');
  await dictate(phone, 'A weekend in Rome');
  await phone.until('the words are written', async () =>
    (await written(phone)).startsWith('A weekend in Rome'),
  );
});

journey('the first screen knows when the phone can hear, and else lets one type', async (phone) => {
  await phone.set.allowMicrophone(false);
  await phone.open('/');
  await phone.see(/^Microphone is off/);
  await phone.set.active(false);
  await phone.set.allowMicrophone(true);
  await phone.set.active(true);
  await phone.seeNoMore(/^Microphone is off/);

  await phone.set.speechPacks({ offered: ['en'], installed: [] });
  await phone.offline();
  await phone.press('Tap to ask');
  await phone.press('Type instead');
  const field = phone.page.getByRole('textbox', { name: 'Message' });
  await phone.until('one can type', () => field.evaluate((one) => one === document.activeElement));
});
