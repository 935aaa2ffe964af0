/*
 * Holds the two lines about a leg in eight languages: what is left of it, and when to leave a
 * place. `legWords` fills the placeholders through `t`.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * Placeholders may change their order between languages, but not their names, which `legWords`
 * passes.
 */
export const legTexts = defineTexts({
  'liveActivity.leg_line': {
    en: '{{eta}} left · {{left}} / {{total}}',
    zh: '还有 {{eta}} · {{left}} / {{total}}',
    es: 'Faltan {{eta}} · {{left}} / {{total}}',
    fr: 'Encore {{eta}} · {{left}} / {{total}}',
    ja: 'あと{{eta}} · {{left}} / {{total}}',
    de: 'Noch {{eta}} · {{left}} / {{total}}',
    ko: '{{eta}} 남음 · {{left}} / {{total}}',
    ar: 'بقي {{eta}} · {{left}} / {{total}}',
  },
  'liveActivity.alarm_leave_by': {
    en: 'Leave {{name}} by {{time}}',
    zh: '请在 {{time}} 前离开{{name}}',
    es: 'Sal de {{name}} antes de las {{time}}',
    fr: 'Quittez {{name}} avant {{time}}',
    ja: '{{time}}までに{{name}}を出発',
    de: '{{name}}: bis {{time}} aufbrechen',
    ko: '{{name}}: {{time}}까지 출발하세요',
    ar: 'غادر {{name}} قبل {{time}}',
  },
});
