import { defineTexts } from '@/core/texts/texts';

/** What is answered to words that ask for nothing. */
export const courtesyTexts = defineTexts({
  'courtesy.thanks': {
    en: 'You’re welcome!',
    zh: '不客气！',
    es: '¡De nada!',
    fr: 'Avec plaisir !',
    ja: 'どういたしまして。',
    de: 'Gern geschehen!',
    ko: '천만에요!',
    ar: 'على الرحب والسعة!',
  },
  'courtesy.never_mind': {
    en: 'All right.',
    zh: '好的。',
    es: 'De acuerdo.',
    fr: 'Très bien.',
    ja: 'わかりました。',
    de: 'Alles klar.',
    ko: '알겠습니다.',
    ar: 'حسنًا.',
  },
  'courtesy.refused': {
    en: 'All right, everything stays as it is. What would you like instead?',
    zh: '好的，一切保持不变。您想改做什么？',
    es: 'De acuerdo, lo dejo todo como está. ¿Qué prefieres?',
    fr: 'Très bien, je ne touche à rien. Que souhaitez-vous à la place ?',
    ja: 'わかりました。何も変更しません。代わりに何をしましょうか？',
    de: 'Gut, alles bleibt, wie es ist. Was möchtest du stattdessen?',
    ko: '알겠습니다. 그대로 두겠습니다. 대신 무엇을 해 드릴까요?',
    ar: 'حسنًا، سيبقى كل شيء كما هو. ماذا تفضّل بدلًا من ذلك؟',
  },
});
