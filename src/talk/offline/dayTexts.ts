/*
 * Holds the fixed phrases for telling a day, in eight languages. Most are templates whose
 * {{names}} are filled from the parameters, so a parameter has to be called the same in each
 * language and by the caller. A function takes the place of a template where the wording depends
 * on the value itself, as with the English trip name or the Spanish “and”. Lists are built in
 * steps: the comma entry joins all names but the last, an “and” entry adds that one, and the
 * result becomes {{places}} in the sentence about the visits.
 */
import { spanishAnd } from '@/core/texts/spanishAnd';
import { defineTexts, type TextParameters } from '@/core/texts/texts';

/** "your Rome trip", but “4 days in Rome”. */
const yourTrip = ({ trip }: TextParameters): string => {
  // The parameter may be missing or no text, hence String and the fallback. A name of nothing but
  // spaces counts as none, as does the empty one that dayContextOf gives a trip without a name.
  const name = String(trip ?? '').trim();
  if (!name) return 'your trip';
  // A name with a digit, or with one of these words in it, is quoted, as “your Road Trip trip”
  // would say it twice. Only whole words count, in any case: “Tripoli” doesn't contain the word
  // “trip” and becomes “your Tripoli trip”.
  return /\d|\b(trip|journey|vacation|holiday|tour)\b/i.test(name)
    ? `“${name}”`
    : `your ${name} trip`;
};

/** How the phone tells of a day without its assistant. */
export const dayTexts = defineTexts({
  'offline_day.today': {
    // Only English builds its phrase around the name, so it needs a function, while the others put
    // the name in quotes. Day 3 of “Rome” gives “Today is day 3 of your Rome trip.”
    en: (p) => `Today is day ${p.day} of ${yourTrip(p)}.`,
    zh: '今天是“{{trip}}”的第 {{day}} 天。',
    es: 'Hoy es el día {{day}} de «{{trip}}».',
    fr: 'Aujourd’hui, c’est le jour {{day}} de « {{trip}} ».',
    ja: '今日は「{{trip}}」の{{day}}日目です。',
    de: 'Heute ist Tag {{day}} deiner Reise „{{trip}}“.',
    ko: '오늘은 ‘{{trip}}’ {{day}}일차입니다.',
    ar: 'اليوم هو اليوم {{day}} من رحلة «{{trip}}».',
  },
  'offline_day.tomorrow': {
    // The summary puts the key together from the day reference, so the endings “today” and
    // “tomorrow” must stay equal to the values of DayReference. Both entries take the same
    // parameters.
    en: (p) => `Tomorrow is day ${p.day} of ${yourTrip(p)}.`,
    zh: '明天是“{{trip}}”的第 {{day}} 天。',
    es: 'Mañana es el día {{day}} de «{{trip}}».',
    fr: 'Demain, c’est le jour {{day}} de « {{trip}} ».',
    ja: '明日は「{{trip}}」の{{day}}日目です。',
    de: 'Morgen ist Tag {{day}} deiner Reise „{{trip}}“.',
    ko: '내일은 ‘{{trip}}’ {{day}}일차입니다.',
    ar: 'غدًا هو اليوم {{day}} من رحلة «{{trip}}».',
  },
  'offline_day.visiting': {
    en: 'You’ll be visiting {{places}}.',
    zh: '您将前往{{places}}。',
    es: 'Visitarás {{places}}.',
    fr: 'Au programme : {{places}}.',
    ja: '訪れる場所は{{places}}です。',
    de: 'Auf dem Programm: {{places}}.',
    ko: '방문할 곳: {{places}}.',
    ar: 'ستزور {{places}}.',
  },
  'offline_day.first': {
    en: 'It starts with {{name}} at {{time}}. Leave by {{leaveBy}}.',
    zh: '首先 {{time}} 到{{name}}，请在 {{leaveBy}} 前出发。',
    es: 'Empiezas en {{name}} a las {{time}}. Sal antes de las {{leaveBy}}.',
    fr: 'Vous commencez par {{name}} à {{time}}. Partez avant {{leaveBy}}.',
    ja: '最初は{{time}}に{{name}}です。{{leaveBy}}までに出発してください。',
    de: 'Los geht es um {{time}} Uhr: {{name}}. Brich bis {{leaveBy}} Uhr auf.',
    ko: '첫 일정은 {{time}}, {{name}}입니다. {{leaveBy}}까지 출발하세요.',
    ar: 'تبدأ من {{name}} الساعة {{time}}. انطلق قبل {{leaveBy}}.',
  },
  'offline_day.next': {
    en: 'Next is {{name}} at {{time}}. Leave by {{leaveBy}}.',
    zh: '接下来 {{time}} 到{{name}}，请在 {{leaveBy}} 前出发。',
    es: 'Lo siguiente: {{name}}, a las {{time}}. Sal antes de las {{leaveBy}}.',
    fr: 'Prochaine étape : {{name}} à {{time}}. Partez avant {{leaveBy}}.',
    ja: '次は{{time}}に{{name}}です。{{leaveBy}}までに出発してください。',
    de: 'Als Nächstes um {{time}} Uhr: {{name}}. Brich bis {{leaveBy}} Uhr auf.',
    ko: '다음은 {{time}}, {{name}}입니다. {{leaveBy}}까지 출발하세요.',
    ar: 'المحطة التالية: {{name}} الساعة {{time}}. انطلق قبل {{leaveBy}}.',
  },
  'offline_day.nothing_planned': {
    en: 'No destinations have been planned for this day yet.',
    zh: '这一天还没有安排景点。',
    es: 'Aún no hay nada previsto para ese día.',
    fr: 'Rien n’est encore prévu ce jour-là.',
    ja: 'この日の予定はまだありません。',
    de: 'Für diesen Tag ist noch nichts geplant.',
    ko: '이날은 아직 계획된 곳이 없습니다.',
    ar: 'لا شيء مخطط لهذا اليوم بعد.',
  },
  'offline_day.heads_up': {
    en: 'Heads up:',
    zh: '请注意：',
    es: 'Ojo:',
    fr: 'Attention :',
    ja: 'ご注意：',
    de: 'Achtung:',
    ko: '참고하세요:',
    ar: 'انتبه:',
  },
  'offline_day.comma': {
    en: ', ',
    zh: '、',
    es: ', ',
    fr: ', ',
    ja: '、',
    de: ', ',
    ko: ', ',
    ar: '، ',
  },
  /** The end of a list of two. */
  'offline_day.and': {
    en: '{{first}} and {{last}}',
    zh: '{{first}}和{{last}}',
    // Spanish “y” turns into “e” before an i sound, as in “Toledo e Ibiza”, so the word is chosen
    // by the last name and can't stand in a template.
    es: ({ first, last }) => `${first} ${spanishAnd(last)} ${last}`,
    fr: '{{first}} et {{last}}',
    ja: '{{first}}と{{last}}',
    de: '{{first}} und {{last}}',
    ko: '{{first}}, {{last}}',
    ar: '{{first}} و{{last}}',
  },
  /** The end of a longer list. */
  'offline_day.and_more': {
    en: '{{first}}, and {{last}}',
    zh: '{{first}}和{{last}}',
    // Here the first part is a list already, such as “Madrid, Toledo”. Spanish sets no comma
    // before the last name, so this reads the same as for two, unlike the English entry above.
    es: ({ first, last }) => `${first} ${spanishAnd(last)} ${last}`,
    fr: '{{first}} et {{last}}',
    ja: '{{first}}、{{last}}',
    de: '{{first}} und {{last}}',
    ko: '{{first}}, {{last}}',
    ar: '{{first}} و{{last}}',
  },
  'offline_day.no_trip_today': {
    en: 'No trip found for today. Make sure your trip has dates set.',
    zh: '今天没有行程。请确认行程已设置日期。',
    es: 'No hay ningún viaje para hoy. Comprueba que tu viaje tenga fechas.',
    fr: 'Aucun voyage prévu aujourd’hui. Vérifiez que votre voyage a des dates.',
    ja: '今日の旅行は見つかりません。旅行に日付が入っているか確認してください。',
    de: 'Für heute ist keine Reise gespeichert. Sieh nach, ob deine Reise ein Datum hat.',
    ko: '오늘 진행 중인 여행이 없습니다. 여행 날짜가 정해져 있는지 확인해 주세요.',
    ar: 'لا توجد رحلة لهذا اليوم. تأكد من تحديد تواريخ رحلتك.',
  },
  'offline_day.no_trip_tomorrow': {
    en: 'No trip found for tomorrow. Make sure your trip has dates set.',
    zh: '明天没有行程。请确认行程已设置日期。',
    es: 'No hay ningún viaje para mañana. Comprueba que tu viaje tenga fechas.',
    fr: 'Aucun voyage prévu demain. Vérifiez que votre voyage a des dates.',
    ja: '明日の旅行は見つかりません。旅行に日付が入っているか確認してください。',
    de: 'Für morgen ist keine Reise gespeichert. Sieh nach, ob deine Reise ein Datum hat.',
    ko: '내일은 여행이 없습니다. 여행 날짜가 정해져 있는지 확인해 주세요.',
    ar: 'لا توجد رحلة ليوم غد. تأكد من تحديد تواريخ رحلتك.',
  },
  'offline_day.not_found': {
    // Day 9 of “Rome” gives “Day 9 not found in your Rome trip.”, while a name with a digit stays
    // in quotes: “Day 9 not found in “4 days in Rome”.”
    en: (p) => `Day ${p.day} not found in ${yourTrip(p)}.`,
    zh: '“{{trip}}”里没有第 {{day}} 天。',
    es: '«{{trip}}» no tiene un día {{day}}.',
    fr: '« {{trip}} » n’a pas de jour {{day}}.',
    ja: '「{{trip}}」に{{day}}日目はありません。',
    de: 'Deine Reise „{{trip}}“ hat keinen Tag {{day}}.',
    ko: '‘{{trip}}’에는 {{day}}일차가 없습니다.',
    ar: 'لا يوجد يوم {{day}} في رحلة «{{trip}}».',
  },
});
