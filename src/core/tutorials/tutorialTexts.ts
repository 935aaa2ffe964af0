/*
 * Holds the words of the tutorial's opening card and its two answers in eight languages, and
 * registers them through `defineTexts`. A tutorial step carries such keys as its title and
 * description instead of finished words, so the language is chosen only when a text is looked up.
 */
import { defineTexts } from '../texts/texts';

/**
 * The keys are shared by all languages, so renaming one means changing it wherever it is looked
 * up. An entry keeps the same eight languages as its neighbours.
 */
export const tutorialTexts = defineTexts({
  'tutorial.intro_title': {
    en: 'Hi, I’m Nuvi 👋',
    zh: '您好，我是 Nuvi 👋',
    es: 'Hola, soy Nuvi 👋',
    fr: 'Bonjour, je suis Nuvi 👋',
    ja: 'こんにちは、Nuviです 👋',
    de: 'Hallo, ich bin Nuvi 👋',
    ko: '안녕하세요, Nuvi입니다 👋',
    ar: 'مرحبًا، أنا Nuvi 👋',
  },
  'tutorial.intro_desc': {
    en: 'I’m your travel assistant. Let me give you a quick tour of the app. It only takes a moment!',
    zh: '我是您的旅行助手。让我带您快速了解一下这款应用，只需片刻！',
    es: 'Soy tu asistente de viajes. Deja que te enseñe la app. ¡Solo será un momento!',
    fr: 'Je suis votre assistant de voyage. Laissez-moi vous faire découvrir l’application. Cela ne prend qu’un instant !',
    ja: '旅のアシスタントです。アプリをさっとご案内します。すぐ終わります！',
    de: 'Ich bin dein Reiseassistent. Ich zeige dir kurz die App. Es dauert nur einen Moment!',
    ko: '저는 여행 어시스턴트입니다. 앱을 간단히 안내해 드리겠습니다. 금방 끝납니다!',
    ar: 'أنا مساعدك في السفر. دعني آخذك في جولة سريعة في التطبيق. لن تستغرق سوى لحظات!',
  },
  'tutorial.start': {
    en: 'Let’s go',
    zh: '开始吧',
    es: 'Vamos',
    fr: 'C’est parti',
    ja: 'はじめる',
    de: 'Los geht’s',
    ko: '시작하기',
    ar: 'هيا بنا',
  },
  'tutorial.skip': {
    en: 'Skip',
    zh: '跳过',
    es: 'Omitir',
    fr: 'Passer',
    ja: 'スキップ',
    de: 'Schließen',
    ko: '건너뛰기',
    ar: 'تخطٍّ',
  },
});
