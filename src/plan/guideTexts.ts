import { defineTexts } from '@/core/texts/texts';

export const guideTexts = defineTexts({
  'trip.no_guide': {
    en: 'Our guide has no sights, restaurants or hotels for {{places}} yet, so this plan doesn’t list any there.',
    zh: '我们的指南还没有{{places}}的景点、餐厅和酒店，所以行程中没有列出那里的推荐。',
    es: 'Nuestra guía aún no tiene lugares, restaurantes ni hoteles de {{places}}, así que este plan no nombra ninguno allí.',
    fr: 'Notre guide ne connaît encore ni sites, ni restaurants, ni hôtels pour {{places}} : ce programme n’en cite donc aucun là-bas.',
    ja: '{{places}}の見どころ、レストラン、ホテルはまだガイドにないため、このプランには載せていません。',
    de: 'Unser Reiseführer kennt für {{places}} noch keine Sehenswürdigkeiten, Restaurants oder Hotels. Deshalb nennt dieser Plan dort keine.',
    ko: '{{places}}의 명소, 음식점, 호텔은 아직 가이드에 없어서 이 일정에는 넣지 않았습니다.',
    ar: 'لا يضم دليلنا بعد معالم أو مطاعم أو فنادق في {{places}}، لذلك لا تذكر هذه الخطة أيًا منها هناك.',
  },
  'trip.no_guide_comma': {
    en: ', ',
    zh: '、',
    es: ', ',
    fr: ', ',
    ja: '、',
    de: ', ',
    ko: ', ',
    ar: '، ',
  },
});
