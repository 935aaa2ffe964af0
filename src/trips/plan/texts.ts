/*
 * Holds the wording for describing a trip and having it planned, as a table from key to one string
 * per language.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * Each key carries the same eight languages. The form of address differs: French and Chinese are
 * polite, Spanish and German familiar. `plan.example` describes the same trip throughout, five
 * days in Lisbon with food, art and two children, so a change to it belongs in all eight.
 */
export const planTexts = defineTexts({
  'plan.title': {
    en: 'Where to next?',
    zh: '下一站去哪里？',
    es: '¿Cuál es el próximo destino?',
    fr: 'Où partez-vous ?',
    ja: '次はどこへ行きますか？',
    de: 'Wohin geht die nächste Reise?',
    ko: '다음은 어디로 갈까요?',
    ar: 'إلى أين الرحلة القادمة؟',
  },
  'plan.request': {
    en: 'Describe your trip',
    zh: '描述您的旅行',
    es: 'Describe tu viaje',
    fr: 'Décrivez votre voyage',
    ja: '旅行の内容を書いてください',
    de: 'Beschreibe deine Reise',
    ko: '어떤 여행인지 적어 주세요',
    ar: 'صف رحلتك',
  },
  'plan.example': {
    en: '5 days in Lisbon with food and art, travelling with two kids',
    zh: '里斯本5天，美食和艺术，带两个孩子',
    es: '5 días en Lisboa con comida y arte, viajando con dos niños',
    fr: '5 jours à Lisbonne, cuisine et art, avec deux enfants',
    ja: 'リスボン5日間、食とアート、子ども2人と一緒に',
    de: '5 Tage Lissabon mit Essen und Kunst, mit zwei Kindern',
    ko: '리스본 5일, 음식과 예술, 아이 둘과 함께',
    ar: '5 أيام في لشبونة مع الطعام والفن، برفقة طفلين',
  },
  'plan.submit': {
    en: 'Plan my trip',
    zh: '规划我的行程',
    es: 'Planificar mi viaje',
    fr: 'Planifier mon voyage',
    ja: '旅行を計画する',
    de: 'Reise planen',
    ko: '여행 계획하기',
    ar: 'خطّط لرحلتي',
  },
});
