import { encodeJoinPayload, parseJoinPayload } from '../src/translate/group/protocol/joinPayload';
import type { AnyPhone } from './anyPhone';
import { journey } from './harness';
import type { Phone } from './phone';

const PACKS = ['en-US', 'es-ES', 'ja-JP'];
/** In this time a phone has noticed that another one is gone, or back. */
const BEAT = 15_000;

/** As long as there is internet, each phone gets what it translates with. Then there is none. */
async function prepare(phone: Phone): Promise<void> {
  await phone.set.room({ memory: 8, storage: 20 });
  await phone.set.speechPacks({ offered: PACKS, installed: PACKS });
  await phone.open('/');
  await phone.press(/^Translate/);
  await phone.press(/^Group Translation/);
  await phone.press(/^Download an assistant/);
  await phone.press(/^Download Nuvi/);
  await phone.see('Nuvi answers when there’s no signal.');
  await phone.press('Close');
  await phone.offline();
}

async function readIn(phone: Phone, language: string, name: string): Promise<void> {
  await phone.press(/^My Language/);
  await phone.type('Search languages', language);
  await phone.press(name);
}

async function write(phone: AnyPhone, words: string): Promise<void> {
  await phone.type('Type a message…', words);
  await phone.press('Send');
}

journey('a guide and a group talk in three languages without internet', async (guide) => {
  const [ana, yuki] = [await guide.another(), await guide.another()];
  for (const phone of [guide, ana, yuki]) await prepare(phone);

  await guide.press(/^Host a Group/);
  await guide.type('Group Name (optional)', 'Old Town');
  await guide.press('Start Hosting');
  const code = await guide.page.getByText('Manual code:').innerText();
  const typed = code.replace('Manual code: ', '');
  await guide.screenshot('group hosted');

  await ana.press(/^Join a Group/);
  await ana.type('Your name (optional)', 'Ana');
  await ana.screenshot('group join');
  await ana.type('Or enter the code manually', typed);
  await ana.press('Join');
  await ana.see('Connected. Waiting for the guide to speak…');
  await readIn(ana, 'spanish', 'Español, Spanish');
  await yuki.press(/^Join a Group/);
  await yuki.press('Enable Camera');
  await yuki.set.scan('https://velmora.example/menu');
  await yuki.see(/not valid/);
  await yuki.set.link(encodeJoinPayload(parseJoinPayload(typed)!));
  await readIn(yuki, 'japan', '日本語, Japanese');
  await guide.see('2 joined');

  await guide.press('Speak');
  await guide.set.hear('The museum is closed on Mondays.');
  await guide.see('The museum is closed on Mondays.');
  await guide.press('Send');
  await ana.see('El museo cierra los lunes.');
  await yuki.see('博物館は月曜日が休みです。');
  await write(ana, '¿Nos puede hacer una foto?');
  await guide.see('Could you take a photo of us?');
  await guide.see('Ana');
  await yuki.see('写真を撮ってもらえますか？');
  await guide.screenshot('group guide');
  await yuki.screenshot('group traveller');

  // One of them walks out of reach, writes on, and has missed nothing when back.
  await yuki.set.localNetwork(false);
  for (let i = 0; i < 3; i++) await guide.letPass(BEAT);
  await yuki.see('Reconnecting…');
  await write(yuki, 'ありがとうございます');
  await guide.press('Speak');
  await guide.set.hear('Turn left.');
  await guide.see('Turn left.');
  await guide.press('Send');
  await ana.see('Gire a la izquierda.');
  await yuki.screenshot('group reconnecting');
  await yuki.set.localNetwork(true);
  await guide.letPass(BEAT);
  await yuki.see('左に曲がってください。');
  await guide.see('Thank you');

  // The guide's app is started anew. One press, and everybody is back.
  await guide.open('/group-translate/host');
  await guide.press(/^Old Town/);
  await guide.letPass(BEAT);
  await guide.see('2 joined');
  await write(guide, 'Have a good trip!');
  await ana.see('¡Buen viaje!');
  await yuki.see('よい旅を！');
  await guide.press('End');
  await guide.press('End Group');
  await yuki.see('The guide ended this group');
  await yuki.press('Leave');
  await yuki.see('Translate');
});

journey(
  'phones with the Android app are a group on one Wi-Fi, also when the guide’s app was started anew',
  async (guide) => {
    const ana = await guide.another();
    await guide.open('/group-translate/host');
    await guide.type('Group Name (optional)', 'Old Town');
    await guide.press('Start Hosting');
    const code = await guide.read(/^Manual code: /);
    await ana.open('/group-translate/join');
    await ana.type('Your name (optional)', 'Ana');
    await ana.type('Or enter the code manually', code.replace('Manual code: ', ''));
    await ana.press('Join');
    await guide.see('1 joined');
    await write(ana, 'Where do we meet?');
    await guide.see('Where do we meet?');

    await guide.open('/group-translate/host');
    await guide.press(/^Old Town/);
    await guide.letPass(BEAT);
    await guide.see('1 joined');
    await write(guide, 'At the fountain.');
    await ana.see('At the fountain.');
    await guide.press('End');
    await guide.press('End Group');
    await ana.see('The guide ended this group');
  },
  { android: 'only' },
);
