/*
 * Keeps the wording for less and more of something in eight languages. `{{label}}` names the
 * thing, and its place in the text differs by language.
 */
import { defineTexts } from '../texts/texts';

export const stepperTexts = defineTexts({
  'ui.fewer': {
    en: 'Fewer {{label}}',
    zh: '减少{{label}}',
    es: 'Menos {{label}}',
    fr: 'Moins : {{label}}',
    ja: '{{label}}を減らす',
    de: 'Weniger {{label}}',
    ko: '{{label}} 줄이기',
    ar: 'تقليل: {{label}}',
  },
  'ui.more': {
    en: 'More {{label}}',
    zh: '增加{{label}}',
    es: 'Más {{label}}',
    fr: 'Plus : {{label}}',
    ja: '{{label}}を増やす',
    de: 'Mehr {{label}}',
    ko: '{{label}} 늘리기',
    ar: 'زيادة: {{label}}',
  },
});
