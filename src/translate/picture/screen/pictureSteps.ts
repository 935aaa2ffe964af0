/*
 * Holds the words and the order of the picture page's tutorial. A step names its target on the
 * screen and the keys of its title and description, and the words for those keys are defined in
 * the same module. pictureTutorial imports it when the steps are asked for, so the texts in eight
 * languages come along with them.
 */
import { defineTexts } from '@/core/texts/texts';
import type { TutorialStep } from '@/core/tutorials/tutorialState';

/**
 * The keys go in pairs, _title and _desc, one pair for each step, and a renamed key has to change
 * in pictureSteps too. The descriptions also tell how the screen behaves: a list below the photo,
 * a speaker to hear a line, arrows that swap the languages. When one of these changes on the
 * screen, the wording has to follow in all eight languages.
 */
export const pictureTutorialTexts = defineTexts({
  'tutorial.picture.langs_title': {
    en: 'Set the languages',
    zh: '设置语言',
    es: 'Elige los idiomas',
    fr: 'Choisissez les langues',
    ja: '言語を選ぶ',
    de: 'Wähle die Sprachen',
    ko: '언어 고르기',
    ar: 'اختر اللغتين',
  },
  'tutorial.picture.langs_desc': {
    en: 'Choose the language in the photo and the language to translate it into. Tap the arrows to swap.',
    zh: '选择照片中的语言和要翻译成的语言。点按箭头可对调。',
    es: 'Elige el idioma de la foto y el de la traducción. Las flechas los intercambian.',
    fr: 'Choisissez la langue de la photo et celle de la traduction. Les flèches les inversent.',
    ja: '写真の言語と、翻訳先の言語を選びます。矢印で入れ替えられます。',
    de: 'Wähle die Sprache im Foto und die, in die übersetzt wird. Die Pfeile tauschen beide.',
    ko: '사진 속 언어와 번역할 언어를 고르세요. 화살표를 누르면 서로 바뀝니다.',
    ar: 'اختر لغة النص في الصورة واللغة التي يُترجم إليها. السهمان يبدّلانهما.',
  },
  'tutorial.picture.result_title': {
    en: 'Original and translation',
    zh: '原文与译文',
    es: 'Original y traducción',
    fr: 'L’original et sa traduction',
    ja: '原文と翻訳',
    de: 'Original und Übersetzung',
    ko: '원문과 번역',
    ar: 'الأصل والترجمة',
  },
  'tutorial.picture.result_desc': {
    en: 'Each detected line appears in a list below the photo — the original text with its translation. Tap the speaker to hear any line read aloud.',
    zh: '照片下方会逐行列出原文和译文。点按扬声器即可朗读任意一行。',
    es: 'Debajo de la foto aparece cada línea con su traducción. Toca el altavoz para oírla.',
    fr: 'Sous la photo, chaque ligne figure avec sa traduction. Touchez le haut-parleur pour l’entendre.',
    ja: '写真の下に、見つかった文字が翻訳と一緒に並びます。スピーカーをタップすると読み上げます。',
    de: 'Unter dem Foto steht jede Zeile mit ihrer Übersetzung. Der Lautsprecher liest sie vor.',
    ko: '사진 아래에 글이 한 줄씩 번역과 함께 나옵니다. 스피커를 누르면 읽어 줍니다.',
    ar: 'يظهر كل سطر مع ترجمته أسفل الصورة. اضغط مكبر الصوت لتسمعه.',
  },
  'tutorial.picture.capture_title': {
    en: 'Snap or pick a photo',
    zh: '拍照或选择照片',
    es: 'Haz una foto o elige una',
    fr: 'Prenez ou choisissez une photo',
    ja: '写真を撮る、または選ぶ',
    de: 'Fotografiere oder wähle ein Foto',
    ko: '사진 찍기 또는 고르기',
    ar: 'التقط صورة أو اختر واحدة',
  },
  'tutorial.picture.capture_desc': {
    en: 'Take a photo with the camera, or choose one from your gallery — the text is detected and translated in seconds, even offline.',
    zh: '用相机拍照，或从相册中选择。几秒内即可识别并翻译文字，离线也能用。',
    es: 'Usa la cámara o elige una foto de la galería. El texto se traduce en segundos, también sin conexión.',
    fr: 'Avec l’appareil photo ou depuis la galerie : le texte est traduit en quelques secondes, même hors ligne.',
    ja: 'カメラで撮るか、ギャラリーから選びます。文字は数秒で翻訳されます。オフラインでも使えます。',
    de: 'Mit der Kamera oder aus der Galerie: Der Text wird in Sekunden übersetzt, auch offline.',
    ko: '카메라로 찍거나 갤러리에서 고르세요. 몇 초 만에 번역되고, 오프라인에서도 됩니다.',
    ar: 'بالكاميرا أو من المعرض: يُترجم النص في ثوانٍ، حتى دون اتصال.',
  },
});

/**
 * The result is explained before the button that takes the photo, so the order here is not the
 * order of use. An arrow points away from the edge its step is docked to: up from the bottom, down
 * from the top. The result step has none. A target has to match the name under which the screen
 * offers that element.
 */
export const pictureSteps: readonly TutorialStep[] = [
  {
    target: 'picture.languages',
    title: 'tutorial.picture.langs_title',
    description: 'tutorial.picture.langs_desc',
    dock: 'bottom',
    arrow: 'up',
  },
  {
    target: 'picture.result',
    title: 'tutorial.picture.result_title',
    description: 'tutorial.picture.result_desc',
    dock: 'bottom',
  },
  {
    target: 'picture.capture',
    title: 'tutorial.picture.capture_title',
    description: 'tutorial.picture.capture_desc',
    dock: 'top',
    arrow: 'down',
  },
];
