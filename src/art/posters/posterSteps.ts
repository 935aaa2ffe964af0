/*
 * Holds the wording and the order of the tutorial on the poster page. The table gives each text in
 * eight languages under a key, and the steps carry only those keys, so a language is picked
 * outside this module. The two steps go from choosing a scope to making the poster. posterTutorial
 * imports this module on demand, so nothing here is needed before the steps are asked for.
 */
import { defineTexts } from '@/core/texts/texts';
import type { TutorialStep } from '@/core/tutorials/tutorialState';

/**
 * The steps below name these rows as plain strings, so a renamed key has to change in both places.
 */
export const posterTutorialTexts = defineTexts({
  'tutorial.summary_page.scope_title': {
    en: 'Choose what the poster covers',
    zh: '选择海报范围',
    es: 'Elige qué abarca el póster',
    fr: 'Choisissez ce que montre l’affiche',
    ja: 'ポスターの範囲を選ぶ',
    de: 'Wähle, was das Poster zeigt',
    ko: '포스터에 담을 범위 선택',
    ar: 'اختر ما يشمله الملصق',
  },
  'tutorial.summary_page.scope_desc': {
    en: 'Pick the whole trip or a single day — the poster will summarize just that scope.',
    zh: '可以选择整个行程或某一天，海报只会展示所选内容。',
    es: 'Todo el viaje o un solo día: el póster resumirá justo eso.',
    fr: 'Tout le voyage ou une seule journée : l’affiche s’en tiendra à votre choix.',
    ja: '旅行全体か1日だけかを選べます。ポスターには選んだ範囲がまとまります。',
    de: 'Die ganze Reise oder ein einzelner Tag: Das Poster fasst genau das zusammen.',
    ko: '전체 여행이나 하루를 고르면 포스터에 그 내용만 담깁니다.',
    ar: 'الرحلة كاملة أو يوم واحد: سيلخّص الملصق ما تختاره فقط.',
  },
  'tutorial.summary_page.generate_title': {
    en: 'Generate your poster',
    zh: '生成海报',
    es: 'Crea tu póster',
    fr: 'Créez votre affiche',
    ja: 'ポスターを作成',
    de: 'Erstelle dein Poster',
    ko: '포스터 만들기',
    ar: 'أنشئ ملصقك',
  },
  'tutorial.summary_page.generate_desc': {
    en: 'Tap Generate to create a shareable poster of your trip, then save or share it.',
    zh: '点按生成按钮，制作行程海报，然后保存或分享。',
    es: 'Toca el botón para crear un póster de tu viaje; luego guárdalo o compártelo.',
    fr: 'Touchez le bouton pour créer une affiche de votre voyage, puis enregistrez-la ou partagez-la.',
    ja: 'ボタンをタップすると旅行のポスターができます。保存も共有もできます。',
    de: 'Tippe auf „Dieses Bild erstellen“. Das fertige Poster kannst du sichern und teilen.',
    ko: '버튼을 탭하면 여행 포스터가 만들어집니다. 저장하거나 공유해 보세요.',
    ar: 'اضغط على زر الإنشاء للحصول على ملصق لرحلتك، ثم احفظه أو شاركه.',
  },
});

/**
 * The order of the array is the order of the explanation: what the poster covers comes before the
 * button that makes it.
 */
export const posterSteps: readonly TutorialStep[] = [
  {
    target: 'posters.scope',
    title: 'tutorial.summary_page.scope_title',
    description: 'tutorial.summary_page.scope_desc',
    dock: 'bottom',
    arrow: 'up',
  },
  {
    target: 'posters.make',
    title: 'tutorial.summary_page.generate_title',
    description: 'tutorial.summary_page.generate_desc',
    dock: 'top',
  },
];
