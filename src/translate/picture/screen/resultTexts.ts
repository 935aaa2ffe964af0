/*
 * Words for a photo's result, in eight languages. ResultText and useLabels look them up together
 * with other sets, so a new key must not repeat one from overlayTexts, assistantSheetTexts,
 * tippingTexts or commonTexts.
 */
import { defineTexts } from '@/core/texts/texts';

export const resultTexts = defineTexts({
  'picture_translate.clear_another': {
    en: 'Clear & Take Another',
    zh: '清除并翻译下一张',
    es: 'Borrar y traducir otra',
    fr: 'Effacer et passer à une autre',
    ja: '消して次の写真へ',
    de: 'Schließen und nächstes Foto',
    ko: '지우고 다음 사진으로',
    ar: 'مسح والانتقال إلى صورة أخرى',
  },
  'picture_translate.ingredients': {
    en: 'Ingredients',
    zh: '食材',
    es: 'Ingredientes',
    fr: 'Ingrédients',
    ja: '材料',
    de: 'Zutaten',
    ko: '재료',
    ar: 'المكونات',
  },
  'picture_translate.adding_details': {
    en: 'Adding ingredients and allergens…',
    zh: '正在补充食材和过敏原…',
    es: 'Buscando ingredientes y alérgenos…',
    fr: 'Recherche des ingrédients et allergènes…',
    ja: '材料とアレルゲンを確認中…',
    de: 'Zutaten und Allergene folgen …',
    ko: '재료와 알레르기 성분을 찾는 중…',
    ar: 'جارٍ إضافة المكونات ومسبّبات الحساسية…',
  },
});
