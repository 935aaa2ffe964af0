import { defineTexts } from '@/core/texts/texts';

/** What opens a film. */
export const filmDoorTexts = defineTexts({
  'sharing.play_animation': {
    en: 'Play animation',
    zh: '播放行程动画',
    es: 'Ver la animación',
    fr: 'Lancer l’animation',
    ja: 'アニメーションを再生',
    de: 'Animation abspielen',
    ko: '애니메이션 재생',
    ar: 'تشغيل الرحلة المتحركة',
  },
  'map.fly_through': {
    en: 'Fly along the route',
    zh: '沿路线飞行',
    es: 'Sobrevolar la ruta',
    fr: 'Survoler l’itinéraire',
    ja: 'ルートを空からたどる',
    de: 'Die Route abfliegen',
    ko: '경로 따라 날아보기',
    ar: 'حلّق على طول المسار',
  },
});
