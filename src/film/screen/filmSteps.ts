import { defineTexts } from '@/core/texts/texts';
import type { TourStep } from '@/core/tours/tourState';

export const filmTourTexts = defineTexts({
  'tutorial.anim_play_title': {
    en: 'Play the animation',
    zh: '播放动画',
    es: 'Pon en marcha la animación',
    fr: 'Lancez l’animation',
    ja: 'アニメーションを再生',
    de: 'Animation abspielen',
    ko: '애니메이션 재생하기',
    ar: 'شغّل الرحلة المتحركة',
  },
  'tutorial.anim_play_desc': {
    en: 'Tap play to watch an animated fly-through of your route — pause anytime.',
    zh: '点按播放，沿着您的路线飞一遍，随时可以暂停。',
    es: 'Toca reproducir y sobrevuela tu ruta. Puedes pausar cuando quieras.',
    fr: 'Touchez Lire pour survoler votre itinéraire, et faites une pause quand vous voulez.',
    ja: '再生をタップすると、ルートを空からたどれます。いつでも一時停止できます。',
    de: 'Tippe auf Abspielen und flieg deine Route ab. Anhalten kannst du jederzeit.',
    ko: '재생을 누르면 경로를 따라 날아갑니다. 언제든 멈출 수 있습니다.',
    ar: 'اضغط تشغيل لتحلّق على طول مسارك، وأوقف العرض متى شئت.',
  },
  'tutorial.anim_days_title': {
    en: 'Switch days or overview',
    zh: '切换单日或整个行程',
    es: 'Un día o todo el viaje',
    fr: 'Un jour ou tout le voyage',
    ja: '1日だけでも、全日程でも',
    de: 'Ein Tag oder die ganze Reise',
    ko: '하루 또는 전체 일정',
    ar: 'يوم واحد أو الرحلة كاملة',
  },
  'tutorial.anim_days_desc': {
    en: 'City trips start on one day. Tap here to switch days or see the whole trip.',
    zh: '城市行程会从某一天开始播放。点按这里可换一天，或观看整个行程。',
    es: 'Los viajes a una ciudad empiezan por un día. Toca aquí para cambiarlo o ver todo el viaje.',
    fr: 'Les séjours en ville commencent par un jour. Touchez ici pour en changer ou voir tout le voyage.',
    ja: '都市の旅は1日分から始まります。ここで日を切り替えたり、全日程を見たりできます。',
    de: 'Städtereisen beginnen mit einem Tag. Hier wechselst du ihn oder siehst die ganze Reise.',
    ko: '도시 여행은 하루부터 시작합니다. 여기에서 날짜를 바꾸거나 전체 일정을 보세요.',
    ar: 'تبدأ رحلات المدن بيوم واحد. اضغط هنا لتغييره أو لمشاهدة الرحلة كاملة.',
  },
  'tutorial.anim_share_title': {
    en: 'Share your journey',
    zh: '分享您的旅程',
    es: 'Comparte tu viaje',
    fr: 'Partagez votre voyage',
    ja: '旅をシェア',
    de: 'Teile deine Reise',
    ko: '여행 공유하기',
    ar: 'شارك رحلتك',
  },
  'tutorial.anim_share_desc': {
    en: 'Share a link to your animated trip with friends.',
    zh: '把行程动画的链接分享给朋友。',
    es: 'Envía a tus amigos un enlace a la animación de tu viaje.',
    fr: 'Envoyez à vos amis un lien vers l’animation de votre voyage.',
    ja: '旅のアニメーションのリンクを友だちに送れます。',
    de: 'Schick Freunden einen Link zur Animation deiner Reise.',
    ko: '여행 애니메이션 링크를 친구에게 보내세요.',
    ar: 'أرسل إلى أصدقائك رابط رحلتك المتحركة.',
  },
});

export const filmSteps: readonly TourStep[] = [
  {
    target: 'filmPlay',
    title: 'tutorial.anim_play_title',
    description: 'tutorial.anim_play_desc',
    dock: 'top',
    shape: 'circle',
  },
  {
    target: 'filmDay',
    title: 'tutorial.anim_days_title',
    description: 'tutorial.anim_days_desc',
    dock: 'top',
  },
  {
    target: 'filmShare',
    title: 'tutorial.anim_share_title',
    description: 'tutorial.anim_share_desc',
    dock: 'top',
    shape: 'circle',
  },
];
