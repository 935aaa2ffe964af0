import { defineTexts } from '@/core/texts/texts';

export const dayPickTexts = defineTexts({
  'day_pick_sheet.title': {
    en: 'Pick for {{day}}',
    zh: '“{{day}}”的推荐',
    es: 'Recomendación para «{{day}}»',
    fr: 'Recommandation pour « {{day}} »',
    ja: '「{{day}}」のおすすめ',
    de: 'Empfehlung für „{{day}}“',
    ko: '‘{{day}}’ 추천 장소',
    ar: 'الترشيح ليوم «{{day}}»',
  },
  'day_pick_sheet.load_failed': {
    en: 'This day couldn’t be loaded.',
    zh: '这一天的内容加载失败。',
    es: 'No se ha podido cargar este día.',
    fr: 'Impossible de charger cette journée.',
    ja: 'この日の予定を読み込めませんでした。',
    de: 'Dieser Tag konnte nicht geladen werden.',
    ko: '이 날의 일정을 불러오지 못했습니다.',
    ar: 'تعذّر تحميل هذا اليوم.',
  },
  'day_pick_sheet.empty': {
    en: 'No destinations on this day.',
    zh: '这一天没有地点。',
    es: 'Este día no tiene paradas.',
    fr: 'Aucune étape ce jour-là.',
    ja: 'この日にはスポットがありません。',
    de: 'An diesem Tag gibt es keine Stopps.',
    ko: '이 날에는 방문지가 없습니다.',
    ar: 'لا توجد محطات في هذا اليوم.',
  },
  'day_pick_sheet.no_recommendation': {
    en: 'No recommendation for this stop',
    zh: '不推荐',
    es: 'Sin recomendación',
    fr: 'Aucune recommandation',
    ja: 'おすすめなし',
    de: 'Keine Empfehlung',
    ko: '추천 없음',
    ar: 'بدون ترشيح',
  },
});
