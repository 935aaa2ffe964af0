/*
 * Holds the title over a trip's real costs, in eight languages under one key.
 */
import { defineTexts } from '@/core/texts/texts';

export const realCostTexts = defineTexts({
  'trip_expenses.title': {
    en: 'Real Cost',
    zh: '实际花费',
    es: 'Gastos reales',
    fr: 'Dépenses réelles',
    ja: '実際の費用',
    de: 'Tatsächliche Kosten',
    ko: '실제 비용',
    ar: 'التكلفة الفعلية',
  },
});
