/*
 * Registers small tables through defineTexts and checks what textIn and t make of them: the
 * fallback to English, filled places, plural forms and blanks. The current language, the known
 * keys and the listeners are shared by the whole module, so the tests set the language back and
 * take their listeners off.
 */
import type { LocaleCode } from './locales';
import {
  defineTexts,
  getCurrentLocale,
  onLocaleChange,
  setLocale,
  t,
  textIn,
  type TextEntry,
} from './texts';

/**
 * A language that isn't given gets an empty text, which textIn passes over for the English one.
 */
const row = (en: TextEntry, rest: Partial<Record<LocaleCode, TextEntry>> = {}) => ({
  en,
  zh: '',
  es: '',
  fr: '',
  ja: '',
  de: '',
  ko: '',
  ar: '',
  ...rest,
});

const texts = defineTexts({
  seats: row('Only {{count}} seats left', { fr: 'Plus que %{count} places à l’avant !' }),
  twice: row('{{name}} is ready. Ask {{name}}!', { ar: '{{name}}: {{count}}' }),
  made: row((p) => `{{${p.count}}}`),
  days: row(
    { one: '1 day', other: '{{count}} days' },
    {
      ar: {
        one: 'يوم',
        two: 'يومان',
        few: '{{count}} أيام',
        many: '{{count}} يومًا',
        other: '{{count}} يوم',
      },
    },
  ),
});

afterEach(() => setLocale('en'));

test('a text shows in its language, else in English, else as the caller words it', () => {
  setLocale('fr');
  // Both ways of marking a place are filled, and setSigns makes the blank before "!" unbreakable.
  expect(texts.t('seats', { count: 3 })).toBe('Plus que 3 places à l’avant\u00a0!');
  // fill splits and joins, so "$&" has no special meaning as it would in a replacement string.
  expect(texts.t('twice', { name: '$&' })).toBe('$& is ready. Ask $&!');
  // What a function answers is returned without fill, so the parameter named 3 is not put in.
  expect(texts.t('made', { count: 3, 3: 'x' })).toBe('{{3}}');
  setLocale('pt');
  // A null parameter leaves its place standing.
  expect(texts.t('seats', { count: null })).toBe('Only {{count}} seats left');
  expect(t('no.such', { defaultValue: 'Loading {{name}}', name: 'Rome' })).toBe('Loading Rome');
  expect(t('no.such')).toBe('no.such');
});

test.each([
  ['pt', 'en'],
  ['pt_BR', 'en'],
  ['ar_EG', 'ar'],
  ['zh-Hant-TW', 'zh'],
])('an account that is kept in %s shows %s', (tag, locale) => {
  setLocale(tag);
  expect(getCurrentLocale()).toBe(locale);
});

test('a name of the other writing direction leaves the words around it in their order', () => {
  expect(textIn('ar', 'twice', { name: 'Nuvi', count: 4 })).toBe('\u2068Nuvi\u2069: 4');
  expect(textIn('ar', 'twice', { name: 'نوفي', count: 4 })).toBe('نوفي: 4');
  expect(textIn('en', 'twice', { name: 'نوفي' })).toMatch(/^\u2068نوفي\u2069 is ready/);
  // A list of such names is read from the right, as its sentence is.
  const names = '\u2068Rome\u2069، \u2068\u2068Pisa\u2069 (4)\u2069';
  // SET_APART takes out both names, the nested one included. Only the Arabic comma and a blank
  // remain, so the list isn't isolated again.
  expect(textIn('ar', 'twice', { name: names, count: 4 })).toBe(`${names}: 4`);
});

test.each([
  ['右转进入{{a}}', { a: 'Rua da Esperança' }, '右转进入 Rua da Esperança'],
  ['右转进入{{a}}', { a: '长安街' }, '右转进入长安街'],
  ['同时下载{{a}}和{{b}}', { a: 'Nuvi', b: '葡萄牙语语音' }, '同时下载 Nuvi 和葡萄牙语语音'],
  ['{{a}}{{b}}的酒店。', { a: '已打开', b: 'Lisbon' }, '已打开 Lisbon 的酒店。'],
  ['第 {{a}} 天，{{b}}', { a: 3, b: 'Belém' }, '第 3 天，Belém'],
  ['使用 {{a}} 朗读', { a: '娜塔莎' }, '使用娜塔莎朗读'],
  ['计划于{{a}}出行', { a: '4月' }, '计划于4月出行'],
  ['{{b}}{{a}}日游', { a: 6, b: '罗马' }, '罗马6日游'],
])('Chinese sets a blank beside Latin letters alone: %s', (zh, values, said) => {
  defineTexts({ blanks: row('x', { zh }) });
  expect(textIn('zh', 'blanks', values)).toBe(said);
});

test('a count takes the form that the language has for it', () => {
  const days = (locale: LocaleCode) =>
    [1, 2, 5, 11, 100, 103].map((count) => textIn(locale, 'days', { count }));
  // 103 leaves 3 of a hundred and takes "few", 11 takes "many", and 100 leaves 0 and takes
  // "other".
  expect(days('ar')).toEqual(['يوم', 'يومان', '5 أيام', '11 يومًا', '100 يوم', '103 أيام']);
  // What falls back to English counts as English does.
  expect(days('ja').slice(0, 2)).toEqual(['1 day', '2 days']);
});

test('every change is told, also to the current language, and to those who listened before it', () => {
  const heard: string[] = [];
  const ends = [onLocaleChange((code) => heard.push(code))];
  ends.push(onLocaleChange(() => ends.push(onLocaleChange((code) => heard.push(`late ${code}`)))));
  setLocale('de');
  // setLocale goes through a copy of the listeners, so one that is added meanwhile first hears the
  // next change.
  expect(heard).toEqual(['de']);
  // Takes off the listener that adds others, or the next change would add a second late one.
  ends[1]();
  setLocale('de');
  expect(heard).toEqual(['de', 'de', 'late de']);
  ends.forEach((end) => end());
});
