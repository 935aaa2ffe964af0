/*
 * Runs dish names in many scripts and languages through withNamedAllergens, with English as the
 * target unless a case says otherwise. The cases with an empty list matter as much as the others:
 * they hold words that only look like an allergen, or dishes said to be without one.
 */
import { withNamedAllergens } from './namedAllergens';

const named = (text: string, target = 'en') =>
  withNamedAllergens([], [text], target)?.map(({ name }) => name) ?? [];

test.each([
  ['花生汤圆', ['peanuts']],
  ['鱼香肉丝', []],
  ['椒盐鱿鱼', ['molluscs']],
  ['蝦仁炒蛋', ['shrimp', 'eggs']],
  ['豆乳ラーメン', ['soy']],
  ['エビフライとココナッツミルク', ['shrimp']],
  ['새우볶음밥', ['shrimp']],
  ['맵게', []],
  ['ผัดไทยกุ้งสด', ['shrimp']],
  ['ขนมจีนไข่มุก', []],
  ['Gỏi cuốn tôm, đậu phộng', ['peanuts', 'shrimp']],
  ['ΓΑΡΙΔΕΣ ΣΑΓΑΝΑΚΙ ΜΕ ΦΕΤΑ', ['shrimp', 'cheese']],
  ['Yer fıstığı, ceviz ve beyaz peynir', ['peanuts', 'walnuts', 'cheese']],
  ['Käsespätzle mit Spiegelei', ['cheese', 'eggs']],
  ['Eisbergsalat mit Kokosmilch', []],
  ['Spaghetti alle vongole e gamberi', ['shrimp', 'molluscs']],
  ['Camarão com leite de coco', ['shrimp']],
  ['Pad Thai with peanut butter and eggplant', ['peanuts']],
  ['Tarta sin gluten con nueces', ['walnuts']],
  ['Gluten-free nut cake', ['tree nuts']],
  ['不含花生', []],
  ['دجاج بالجبن والسمسم', ['cheese', 'sesame']],
  ['Борщ со сметаной', ['dairy']],
  ['Menu of the day, scan the code', []],
])('the allergens that %j names', (text, allergens) => {
  // The order counts here. It is that of the allergen table, not of the text: "Gỏi cuốn tôm, đậu
  // phộng" has the shrimp first but expects the peanuts first.
  expect(named(text)).toEqual(allergens);
});

test('what the menu prints is added to what the model knows', () => {
  const known = [
    { name: 'Soja (soy sauce)', level: 'contains' as const },
    { name: 'Erdnüsse', level: 'may_contain' as const },
  ];
  // The soy sauce adds nothing, as the known name already tells of soy. The peanuts rise to
  // "contains", because those entries come before "may_contain" ones and the first of a name
  // stays.
  expect(withNamedAllergens(known, ['宫保鸡丁(花生、酱油)'], 'de')).toEqual([
    known[0],
    { name: 'Erdnüsse', level: 'contains' },
  ]);
});
