/*
 * Lets two people talk through one phone with the network off, each turn being translated and read
 * aloud. The speech packs are set before the app opens and the assistant that translates is
 * downloaded before going offline, as neither could be fetched afterwards. Two spoken turns and a
 * typed one then make up a conversation that is found again among the earlier ones.
 */
import { journey } from './harness';
import type { Phone } from './phone';

const PACKS = ['en-US', 'ja-JP'];

/**
 * The words must appear before the recording is stopped, which shows that they were taken in while
 * listening.
 */
async function say(phone: Phone, microphone: string, words: string): Promise<void> {
  await phone.press(microphone);
  await phone.set.hear(words);
  await phone.see(words);
  await phone.press('Stop recording');
}

/**
 * Other speech may come before or after. Only beginnings are compared, so "ja" also accepts
 * "ja-JP".
 */
const heard = (phone: Phone, language: string, text: string) =>
  phone.until(`“${text}” is heard`, async () =>
    (await phone.set.spoken()).some(
      (said) => said.text.startsWith(text) && said.language?.startsWith(language),
    ),
  );

journey('two people without a common language talk through one phone, offline', async (phone) => {
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.set.speechPacks({ offered: PACKS, installed: PACKS });
  await phone.open('/');
  await phone.press(/^Translate/);
  // Nobody on this phone translates yet.
  await phone.press(/^Live Conversation/);
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
  await phone.offline();
  await phone.press(/^Live Conversation/);
  await phone.press('Skip');

  await phone.press(/^Their language/);
  await phone.type('Search languages', 'japan');
  await phone.press('日本語, Japanese');
  // Who sits across the table reads no English.
  await phone.see(/「.*日本語.*」の下のマイク/);
  await phone.screenshot('conversation empty');
  await phone.press('Read translations aloud');

  await say(phone, 'Speak English', 'Where is the station?');
  await phone.see(/駅はどこですか/);
  await heard(phone, 'ja', '駅はどこですか');
  await say(phone, 'Speak Japanese', '右に曲がってください。');
  await phone.see(/Turn right/);
  await heard(phone, 'en', 'Turn right');
  await phone.press('Type Japanese');
  await phone.type('メッセージを入力', 'ありがとうございます');
  await phone.press('送信');
  await phone.see(/Thank you/);
  await phone.screenshot('conversation');

  await phone.press('Earlier conversations');
  // The s flag lets the dots run across line breaks between the languages and the count.
  await phone.press(/日本語.*English.*3 turns/s);
  await phone.press('Speak English');
});
