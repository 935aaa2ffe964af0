/*
 * Holds the wording of answers about a whole trip plan, each key in the same eight languages, with
 * the caller's values put in at the named slots. Some entries are whole sentences, while the
 * free-time ones are bare phrases without a closing full stop, so that they can stand inside a
 * longer answer. A slot name has to stay the same in each language of a key, since one set of
 * values serves them all. Entries that depend on a number give either plural forms or a function
 * that picks the sentence itself.
 */
import { defineTexts } from '@/core/texts/texts';

/** Answers to what travellers ask about their plan as a whole. */
export const planTexts = defineTexts({
  'own_plan.in_trip': {
    en: '“{{trip}}”: {{answer}}',
    zh: '“{{trip}}”：{{answer}}',
    es: '«{{trip}}»: {{answer}}',
    fr: '« {{trip}} » : {{answer}}',
    ja: '「{{trip}}」：{{answer}}',
    de: '„{{trip}}“: {{answer}}',
    ko: '‘{{trip}}’: {{answer}}',
    ar: '«{{trip}}»: {{answer}}',
  },
  'own_plan.undated': {
    en: '“{{trip}}” has no dates yet.',
    zh: '“{{trip}}”还没有定日期。',
    es: '«{{trip}}» aún no tiene fechas.',
    fr: '« {{trip}} » n’a pas encore de dates.',
    ja: '「{{trip}}」の日程はまだ決まっていません。',
    de: 'Für „{{trip}}“ steht noch kein Datum fest.',
    ko: '‘{{trip}}’의 날짜는 아직 정해지지 않았습니다.',
    ar: 'لم تُحدَّد مواعيد «{{trip}}» بعد.',
  },
  'own_plan.free': {
    en: 'free: {{hours}}',
    zh: '空闲：{{hours}}',
    es: 'tiempo libre: {{hours}}',
    fr: 'temps libre : {{hours}}',
    ja: '自由時間：{{hours}}',
    de: 'freie Zeit: {{hours}}',
    ko: '자유 시간: {{hours}}',
    ar: 'وقت حر: {{hours}}',
  },
  'own_plan.hours': {
    en: '{{from}} to {{to}}',
    zh: '{{from}} 到 {{to}}',
    es: 'de {{from}} a {{to}}',
    fr: 'de {{from}} à {{to}}',
    ja: '{{from}}から{{to}}',
    de: '{{from}} bis {{to}} Uhr',
    ko: '{{from}}부터 {{to}}까지',
    ar: 'من {{from}} إلى {{to}}',
  },
  'own_plan.from': {
    en: 'from {{time}} on',
    zh: '{{time}} 以后',
    es: 'desde las {{time}}',
    fr: 'à partir de {{time}}',
    ja: '{{time}}以降',
    de: 'ab {{time}} Uhr',
    ko: '{{time}} 이후',
    ar: 'بعد الساعة {{time}}',
  },
  'own_plan.no_free': {
    en: 'hardly any free time',
    zh: '几乎没有空闲',
    es: 'casi sin tiempo libre',
    fr: 'presque pas de temps libre',
    ja: '自由時間はほとんどありません',
    de: 'kaum freie Zeit',
    ko: '자유 시간 거의 없음',
    ar: 'لا يكاد يوجد وقت حر',
  },
  'own_plan.missing': {
    en: 'I can’t find that in “{{trip}}”. Here’s what’s planned:',
    zh: '在“{{trip}}”里没有找到。现有的安排：',
    es: 'No lo encuentro en «{{trip}}». Esto es lo previsto:',
    fr: 'Je ne le trouve pas dans « {{trip}} ». Voici le programme :',
    ja: '「{{trip}}」には見つかりません。今の予定はこちらです：',
    de: 'Das finde ich in „{{trip}}“ nicht. Geplant ist:',
    ko: '‘{{trip}}’에서 찾을 수 없습니다. 현재 일정:',
    ar: 'لم أجد ذلك في «{{trip}}». إليك ما هو مخطط:',
  },
  'own_plan.days_left': {
    en: {
      one: 'Today is the last day of your trip.',
      other: '{{count}} days left, counting today. Your trip ends on {{date}}.',
    },
    // Chinese grammar has no separate plural form for one, so the last day is told apart by hand.
    // The count includes today: 1 means the trip ends today and the date is left out, while 3
    // means today and two more days.
    zh: ({ count, date }) =>
      count === 1 ? '今天是行程的最后一天。' : `算上今天还有 ${count} 天，行程到${date}结束。`,
    es: {
      one: 'Hoy es el último día de tu viaje.',
      other: 'Quedan {{count}} días, contando hoy. Tu viaje termina el {{date}}.',
    },
    fr: {
      one: 'C’est le dernier jour de votre voyage.',
      other: 'Encore {{count}} jours, aujourd’hui compris. Votre voyage se termine le {{date}}.',
    },
    // The strict comparison needs a number; a count passed as the string "1" would get the
    // sentence with the date.
    ja: ({ count, date }) =>
      count === 1
        ? '今日が旅行の最終日です。'
        : `今日を入れてあと${count}日です。旅行は${date}までです。`,
    de: {
      one: 'Heute ist der letzte Tag deiner Reise.',
      other: 'Noch {{count}} Tage, heute mitgezählt. Deine Reise endet am {{date}}.',
    },
    // As in Chinese and Japanese, 1 needs its own branch. The particle after the date keeps its
    // form whatever sound the date ends in.
    ko: ({ count, date }) =>
      count === 1
        ? '오늘이 여행 마지막 날입니다.'
        : `오늘을 포함해 ${count}일 남았습니다. 여행은 ${date}까지입니다.`,
    ar: {
      one: 'اليوم هو آخر أيام رحلتك.',
      two: 'بقي يومان مع اليوم. تنتهي رحلتك {{date}}.',
      few: 'بقيت {{count}} أيام مع اليوم. تنتهي رحلتك {{date}}.',
      other: 'بقي {{count}} يومًا مع اليوم. تنتهي رحلتك {{date}}.',
    },
  },
});
