/*
 * Checks how tags read on chips and in a summary, and that each known tag has its text.
 */
import { FOCUS_TAGS, getTagDisplay, summarizeTags } from './focusTags';
import { focusTagTexts } from './focusTagTexts';

// The last two are unknown tags, which get no picture; 'constructor' must not find the member that
// objects inherit.
test.each([
  ['family_friendly', '👨‍👩‍👧‍👦 Family Friendly'],
  ['rv_trip', '🚐 RV Trip'],
  ['water_activities', 'Water activities'],
  ['constructor', 'Constructor'],
])('a chip of "%s" reads "%s"', (value, shown) => {
  expect(getTagDisplay(value, 'en')).toBe(shown);
});

test('every tag has a name, and a long choice is cut short', () => {
  const values = Object.values(FOCUS_TAGS).flatMap((tags) => Object.keys(tags));
  expect(values).toHaveLength(36);
  expect(values.filter((value) => !(`focus_tags.${value}` in focusTagTexts.rows))).toEqual([]);
  expect(summarizeTags(['budget', 'solo', 'diving'], 'de')).toBe(
    '💵 Günstig  ·  🚶‍♂️ Allein unterwegs  +1',
  );
});
