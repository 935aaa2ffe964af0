/*
 * Checks which children's ages readAges finds, and in which order, in texts that plainText has
 * prepared as it expects.
 */
import { plainText } from '../words/plainText';
import { readAges } from './readAges';

// "kids 2, 8 days" gives none: a bare number after "kids" may count them unless a second age
// follows, and the noun behind the 8 rules that out.
test.each([
  ['2 kids aged 6 and 9, 10 days in Rome', [6, 9]],
  ['our kids (6 and 9)', [6, 9]],
  ['my 75 year old mother and our 6-year-old', [6]],
  ['zwei Kinder im Alter von 6 und 9 Jahren', [6, 9]],
  ['dos niños de 6 y 9 años', [6, 9]],
  ['deux enfants de 6 et 9 ans', [6, 9]],
  ['6歳と9歳の子供', [6, 9]],
  ['两个孩子，6岁和9岁', [6, 9]],
  ['6살과 9살 아이들', [6, 9]],
  ['طفلين عمرهما 6 و9 سنوات', [6, 9]],
  ['Kids aged 6 and 9: 2 days in Rome', [6, 9]],
  ['Rome with kids 6 and 9.', [6, 9]],
  ['Kinder 6 und 9, 2 Tage Rom', [6, 9]],
  ['niños de 6 y 9: 2 días en Roma', [6, 9]],
  ['enfants 6 et 9, 2 jours à Rome', [6, 9]],
  ['子供6と9、ローマ2日間', [6, 9]],
  ['孩子6和9，罗马两天', [6, 9]],
  ['아이들 6, 9 로마 2일', [6, 9]],
  ['أطفال بعمر 6 و9: يومان في روما', [6, 9]],
  ['2 adults, 2 kids, 8 days', []],
  ['children 2 and 2 adults', []],
  ['kids 2, 8 days', []],
])('children in "%s"', (text, ages) => expect(readAges(plainText(text))).toEqual(ages));
