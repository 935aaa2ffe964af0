/*
 * Looks up fixed sentences and labels in eight languages and puts numbers into them. TEXTS is
 * grouped first by key and then by language, and its type supplies the keys that sayOnPoster
 * accepts, so a new text can be asked for as soon as it stands in the table. The day labels of
 * poster sections are built this way.
 */
import type { PosterLanguage } from '../../src/posters/posterWords';

/** What the backend writes onto posters by itself. */
const TEXTS = {
  day: {
    en: 'Day {{day}}',
    zh: '第{{day}}天',
    es: 'Día {{day}}',
    fr: 'Jour {{day}}',
    ja: '{{day}}日目',
    de: 'Tag {{day}}',
    ko: '{{day}}일차',
    ar: 'اليوم {{day}}',
  },
  days: {
    en: 'Days {{from}}–{{to}}',
    zh: '第{{from}}–{{to}}天',
    es: 'Días {{from}}–{{to}}',
    fr: 'Jours {{from}}–{{to}}',
    ja: '{{from}}～{{to}}日目',
    de: 'Tag {{from}}–{{to}}',
    ko: '{{from}}~{{to}}일차',
    ar: 'الأيام {{from}}–{{to}}',
  },
  trip_reasons: {
    en: 'What lies close together shares a day. That leaves more time for looking around and less for getting around.',
    zh: '相邻的景点安排在同一天，少花时间赶路，多花时间游览。',
    es: 'Lo que está cerca se visita el mismo día: más tiempo para mirar y menos para desplazarse.',
    fr: 'Les lieux proches se visitent le même jour : plus de temps pour regarder, moins de trajets.',
    ja: '近い場所は同じ日にまとめました。移動を減らして、ゆっくり見て回れます。',
    de: 'Was nah beieinander liegt, steht am selben Tag. So bleibt mehr Zeit zum Schauen und weniger geht unterwegs verloren.',
    ko: '가까운 곳은 같은 날에 묶었습니다. 이동은 줄고 둘러볼 시간은 늘어납니다.',
    ar: 'الأماكن المتقاربة في يوم واحد، فيبقى وقت أطول للمشاهدة وأقل للتنقل.',
  },
  day_reasons: {
    en: 'The stops follow each other so that the ways between them stay short and each place is open when you arrive.',
    zh: '按这个顺序走，路程最短，到达时各处也都开放。',
    es: 'Con este orden, los trayectos son cortos y cada lugar está abierto cuando llegas.',
    fr: 'Dans cet ordre, les trajets restent courts et chaque lieu est ouvert à votre arrivée.',
    ja: 'この順番なら移動が短く、どこも開いている時間に着けます。',
    de: 'In dieser Reihenfolge bleiben die Wege kurz, und alles hat offen, wenn ihr ankommt.',
    ko: '이 순서라면 이동이 짧고, 도착할 때 모두 문을 열어 둡니다.',
    ar: 'بهذا الترتيب تبقى المسافات قصيرة ويكون كل مكان مفتوحًا عند وصولك.',
  },
} as const;

/**
 * Fills each {{name}} with the parameter of that name: 'days' in German with from 2 and to 4
 * becomes 'Tag 2–4'. The two reasons have no placeholders and need no parameters. A placeholder
 * without its parameter would read 'undefined', and a language outside the table throws, because
 * there is no text to call replace on.
 */
export const sayOnPoster = (
  language: PosterLanguage,
  key: keyof typeof TEXTS,
  parameters: Record<string, number> = {},
): string =>
  TEXTS[key][language].replace(/{{(\w+)}}/g, (_, name: string) => String(parameters[name]));
