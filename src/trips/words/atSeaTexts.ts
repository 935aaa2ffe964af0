/*
 * Holds the wording for days without a port, one row per key with all eight languages. Names and
 * numbers reach a text in two ways: most texts mark the place with {{number}}, {{from}} or {{to}},
 * while the Spanish ones that name two ports are functions of the same parameters. A placeholder
 * therefore has to keep its exact name in each translation. The texts with "between" in their key
 * need both ports; the plain title and body need none.
 */
import { spanishAnd } from '@/core/texts/spanishAnd';
import { defineTexts } from '@/core/texts/texts';

/** What is said of days on which the ship sails and there is no port. */
export const atSeaTexts = defineTexts({
  'at_sea.badge': {
    en: 'At sea',
    zh: '海上',
    es: 'En el mar',
    fr: 'En mer',
    ja: '海の上',
    de: 'Auf See',
    ko: '바다 위',
    ar: 'في البحر',
  },
  'at_sea.day_label': {
    en: 'Day {{number}} · At sea',
    zh: '第 {{number}} 天 · 海上',
    es: 'Día {{number}} · En el mar',
    fr: 'Jour {{number}} · En mer',
    ja: '{{number}}日目 · 終日航海',
    de: 'Tag {{number}} · Auf See',
    ko: '{{number}}일차 · 항해일',
    ar: 'اليوم {{number}} · في البحر',
  },
  'at_sea.sailing_between': {
    en: 'Between {{from}} and {{to}}',
    zh: '{{from}}至{{to}}途中',
    // Spanish "y" turns into "e" before an i sound, as in "Entre Barcelona e Ibiza", so the
    // joining word depends on the port that follows and a fixed text cannot hold it.
    es: ({ from, to }) => `Entre ${from} ${spanishAnd(to)} ${to}`,
    fr: 'Entre {{from}} et {{to}}',
    ja: '{{from}}から{{to}}へ',
    de: 'Zwischen {{from}} und {{to}}',
    ko: '{{from}} → {{to}}',
    ar: 'بين {{from}} و{{to}}',
  },
  'at_sea.sheet_title': {
    en: 'A day at sea',
    zh: '海上的一天',
    es: 'Un día en el mar',
    fr: 'Une journée en mer',
    ja: '終日航海日',
    de: 'Ein Tag auf See',
    ko: '항해일',
    ar: 'يوم في البحر',
  },
  'at_sea.sheet_body': {
    en: 'The ship sails all day, so there are no stops. Enjoy the time on board.',
    zh: '邮轮全天航行，没有停靠。尽情享受船上时光吧。',
    es: 'El barco navega todo el día, así que no hay paradas. Disfruta a bordo.',
    fr: 'Le bateau navigue toute la journée, sans escale. Profitez de la vie à bord.',
    ja: '船は終日航行し、寄港はありません。船内でゆっくりお過ごしください。',
    de: 'Das Schiff fährt den ganzen Tag, ohne anzulegen. Genieß die Zeit an Bord.',
    ko: '배가 종일 항해해 들르는 곳이 없습니다. 배 위에서 여유를 즐기세요.',
    ar: 'تبحر السفينة طوال اليوم دون توقف. استمتع بوقتك على متنها.',
  },
  'at_sea.sheet_body_between': {
    en: 'The ship sails all day from {{from}} to {{to}}. Enjoy the time on board.',
    zh: '邮轮全天从 {{from}} 驶往 {{to}}。尽情享受船上时光吧。',
    // `to` is used twice, once to choose the joining word and once as the name itself.
    es: ({ from, to }) =>
      `El barco navega todo el día entre ${from} ${spanishAnd(to)} ${to}. Disfruta a bordo.`,
    fr: 'Le bateau navigue toute la journée entre {{from}} et {{to}}. Profitez de la vie à bord.',
    ja: '船は{{from}}から{{to}}まで終日航行します。船内でゆっくりお過ごしください。',
    de: 'Das Schiff fährt den ganzen Tag zwischen {{from}} und {{to}}. Genieß die Zeit an Bord.',
    ko: '배가 종일 항해합니다({{from}} → {{to}}). 배 위에서 여유를 즐기세요.',
    ar: 'تبحر السفينة طوال اليوم بين {{from}} و{{to}}. استمتع بوقتك على متنها.',
  },
});
