/*
 * Holds the wording and the order of a guided tour through the live translation screen.
 * liveTutorialTexts keeps a title and a description for each stop, and liveSteps refers to them by
 * key while naming the part of the screen that the stop points at. A key changed in one of the two
 * has to change in the other. liveTutorial imports liveSteps by that name when the steps are asked
 * for.
 */
import { defineTexts } from '@/core/texts/texts';
import type { TutorialStep } from '@/core/tutorials/tutorialState';

/**
 * Each key carries the same eight languages, so a new text needs all of them. The versions are
 * free rather than literal: the English one says that the languages can be flipped anytime, which
 * the Spanish leaves out. Descriptions mention controls such as the swap arrows, the speaker and
 * the keyboard button, and must follow when those change. Typographic apostrophes, as in 'D’un
 * côté', keep the single-quoted strings from ending early.
 */
export const liveTutorialTexts = defineTexts({
  'tutorial.live.langs_title': {
    en: 'Pick both languages',
    zh: '选择两种语言',
    es: 'Elige los dos idiomas',
    fr: 'Choisissez les deux langues',
    ja: '2つの言語を選ぶ',
    de: 'Wählt beide Sprachen',
    ko: '두 언어 고르기',
    ar: 'اختر اللغتين',
  },
  'tutorial.live.langs_desc': {
    en: 'Set your language on one side and the other person’s on the other. Tap the swap arrows to flip them anytime.',
    zh: '一侧是您的语言，另一侧是对方的语言。点按箭头可随时对调。',
    es: 'A un lado está tu idioma y al otro, el de la otra persona. Las flechas los intercambian.',
    fr: 'D’un côté votre langue, de l’autre celle de votre interlocuteur. Les flèches les inversent à tout moment.',
    ja: '片側に自分の言語、もう片側に相手の言語を設定します。矢印でいつでも入れ替えられます。',
    de: 'Auf einer Seite steht deine Sprache, auf der anderen die deines Gegenübers. Die Pfeile tauschen beide.',
    ko: '한쪽은 내 언어, 다른 쪽은 상대방 언어입니다. 화살표를 누르면 언제든 바뀝니다.',
    ar: 'لغتك في جهة ولغة الشخص الآخر في الجهة المقابلة. السهمان يبدّلانهما في أي وقت.',
  },
  'tutorial.live.convo_title': {
    en: 'Your conversation, translated',
    zh: '对话与译文',
    es: 'La conversación, traducida',
    fr: 'Votre conversation, traduite',
    ja: '翻訳された会話',
    de: 'Euer Gespräch, übersetzt',
    ko: '번역된 대화',
    ar: 'محادثتكما مترجمة',
  },
  'tutorial.live.convo_desc': {
    en: 'Each turn appears as a chat bubble with the original and its translation. Tap the speaker icon to hear any line read aloud.',
    zh: '每句话都会连同译文显示为一个气泡。点按扬声器图标即可朗读。',
    es: 'Cada frase aparece con su traducción debajo. Toca el altavoz para oírla.',
    fr: 'Chaque phrase s’affiche avec sa traduction. Touchez le haut-parleur pour l’entendre.',
    ja: '話した言葉と翻訳が吹き出しで表示されます。スピーカーをタップすると読み上げます。',
    de: 'Jeder Satz steht mit seiner Übersetzung in einer Blase. Der Lautsprecher liest sie vor.',
    ko: '말한 내용과 번역이 말풍선으로 나옵니다. 스피커를 누르면 읽어 줍니다.',
    ar: 'تظهر كل جملة مع ترجمتها. اضغط مكبر الصوت لتسمعها.',
  },
  'tutorial.live.mics_title': {
    en: 'Two mics, one phone',
    zh: '两个麦克风，一部手机',
    es: 'Dos micrófonos, un teléfono',
    fr: 'Deux micros, un téléphone',
    ja: '1台の端末にマイクが2つ',
    de: 'Zwei Mikrofone, ein Handy',
    ko: '휴대폰 하나, 마이크 둘',
    ar: 'ميكروفونان في هاتف واحد',
  },
  'tutorial.live.mics_desc': {
    en: 'Tap your mic and speak, then hand the phone over so they tap theirs — Velmora translates each way automatically. Prefer typing? Use the keyboard button.',
    zh: '点按您的麦克风说话，再把手机递给对方点按另一个，Velmora 会自动双向翻译。想打字？请用键盘按钮。',
    es: 'Toca tu micrófono y habla; luego pasa el teléfono para que toquen el suyo. Velmora traduce en los dos sentidos. Para escribir, usa el teclado.',
    fr: 'Touchez votre micro et parlez, puis tendez le téléphone : l’autre touche le sien. Velmora traduit dans les deux sens. Pour écrire, touchez le clavier.',
    ja: '自分のマイクをタップして話し、端末を渡して相手にもタップしてもらいます。Velmoraが双方向に翻訳します。文字で入力するにはキーボードボタンを使います。',
    de: 'Tippe auf dein Mikrofon und sprich, dann reich das Handy weiter. Velmora übersetzt in beide Richtungen. Wer lieber schreibt, nimmt die Tastatur.',
    ko: '내 마이크를 누르고 말한 뒤 휴대폰을 건네세요. Velmora가 양쪽 말을 번역합니다. 글로 쓰려면 키보드 버튼을 누르세요.',
    ar: 'اضغط ميكروفونك وتكلّم، ثم مرّر الهاتف ليضغط الآخر ميكروفونه. يترجم Velmora في الاتجاهين. وللكتابة استخدم زر لوحة المفاتيح.',
  },
});

/**
 * The order follows a conversation: choose the languages, see what is said, then learn to speak.
 * The dock and the arrow belong together. The languages have 'bottom' with an arrow 'up', the
 * microphones 'top' with an arrow 'down', and the conversation has no arrow.
 */
export const liveSteps: readonly TutorialStep[] = [
  {
    target: 'live.languages',
    title: 'tutorial.live.langs_title',
    description: 'tutorial.live.langs_desc',
    dock: 'bottom',
    arrow: 'up',
  },
  {
    target: 'live.conversation',
    title: 'tutorial.live.convo_title',
    description: 'tutorial.live.convo_desc',
    dock: 'bottom',
  },
  {
    target: 'live.microphones',
    title: 'tutorial.live.mics_title',
    description: 'tutorial.live.mics_desc',
    dock: 'top',
    arrow: 'down',
  },
];
