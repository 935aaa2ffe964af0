import { defineTexts } from '@/core/texts/texts';

/** What was pressed can't be done: another phone has changed the plan since it was shown. */
export const planChangedTexts = defineTexts({
  'modify.stop_gone': {
    en: '“{{name}}” is no longer on this day. Here’s your latest plan.',
    zh: '这一天已经没有“{{name}}”了。现在显示的是最新计划。',
    es: '«{{name}}» ya no está en este día. Aquí tienes el plan más reciente.',
    fr: '« {{name}} » ne fait plus partie de cette journée. Voici le programme à jour.',
    ja: '「{{name}}」はもうこの日の予定にありません。最新のプランを表示しています。',
    de: '„{{name}}“ steht an diesem Tag nicht mehr im Plan. Hier ist der neueste Stand.',
    ko: '이날 일정에 ‘{{name}}’ 항목이 더 이상 없습니다. 최신 계획을 보여 드립니다.',
    ar: 'لم تعد «{{name}}» ضمن هذا اليوم. إليك أحدث خطة لرحلتك.',
  },
  'modify.day_changed': {
    en: 'This day has changed in the meantime. Take a look, then try again.',
    zh: '这一天的安排刚刚有改动。请看一下，然后再试一次。',
    es: 'Este día ha cambiado mientras tanto. Échale un vistazo e inténtalo de nuevo.',
    fr: 'Cette journée a changé entre-temps. Jetez-y un œil, puis réessayez.',
    ja: 'この日の予定が変更されました。内容を確認して、もう一度お試しください。',
    de: 'Dieser Tag hat sich inzwischen geändert. Sieh ihn dir an und versuch es noch einmal.',
    ko: '그사이 이날 일정이 바뀌었습니다. 확인한 뒤 다시 시도하세요.',
    ar: 'تغيّر هذا اليوم قبل قليل. ألقِ نظرة عليه ثم حاول مرة أخرى.',
  },
  'modify.plan_changed': {
    en: 'Your plan has changed in the meantime. Take a look, then try again.',
    zh: '您的计划刚刚有改动。请看一下，然后再试一次。',
    es: 'Tu plan ha cambiado mientras tanto. Échale un vistazo e inténtalo de nuevo.',
    fr: 'Votre programme a changé entre-temps. Jetez-y un œil, puis réessayez.',
    ja: 'プランが変更されました。内容を確認して、もう一度お試しください。',
    de: 'Dein Plan hat sich inzwischen geändert. Sieh ihn dir an und versuch es noch einmal.',
    ko: '그사이 계획이 바뀌었습니다. 확인한 뒤 다시 시도하세요.',
    ar: 'تغيّرت خطتك قبل قليل. ألقِ نظرة عليها ثم حاول مرة أخرى.',
  },
});
