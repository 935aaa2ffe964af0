import { openPhone } from '../server/testing/phone';
import { LOCALE_CODES } from '../src/core/texts/locales';
import { commandCardTexts } from '../src/talk/welcome/commandCardTexts';
import { journey } from './harness';
import { signInAs } from './signInAs';

/** What each example of the first screen comes to: the address that it opens, or its answer. */
const outcomes = {
  where_are_we_going: /Lisbo|Lissabon|里斯本|リスボン|리스본|لشبونة/,
  audio_guide: /largest amphitheatre/,
  ask_question: /Paris|París|巴黎|パリ|파리|باريس/,
  show_trip: /Lisbon/,
  modify_trip: /\/user-trip\/\d+\/preview$/m,
  go_to_destination: /\/destination\/place-23001$/m,
  plan_trip: /Iceland|Island|冰岛|アイスランド|아이슬란드|آيسلندا/,
};

journey('each example of the first screen works in every language', async (phone) => {
  await signInAs(phone, 'maya');
  const { token } = await phone.tell('sample', { name: 'maya' });
  for (const locale of LOCALE_CODES) {
    await openPhone(phone.address, token).post('/change_locale', { locale });
    for (const [id, outcome] of Object.entries(outcomes)) {
      const example = commandCardTexts.rows[`voiceCommands.example_${id as keyof typeof outcomes}`];
      const request = String(example[locale]);
      await phone.open('/');
      await phone.press(request);
      await phone.until(`“${request}” comes to ${outcome}`, async () => {
        const shown = await phone.page.locator('body').innerText();
        // The answer may repeat the request in its sentence.
        return outcome.test(`${phone.page.url()}\n${shown.split(`\n${request}`).at(-1)}`);
      });
    }
  }
});
