/*
 * Checks how phrases are found in, added to and taken out of a note, with the note as plain text
 * and no component involved.
 */
import { isChipSelected, selectedChipCount, toggleChipPhrase } from './notePhrases';

// Each row holds the note, the phrase and the note afterwards. "1.5 km;Less walking" has no blank
// to cut at, so it counts as one sentence and the phrase is added.
test.each([
  ['', 'Less walking', 'Less walking'],
  ['Less walking', 'Less walking', ''],
  [' less walking. ', 'Less walking', ''],
  ['Start late', 'Fewer activities', 'Start late. Fewer activities'],
  ['No hills!', 'Less walking', 'No hills! Less walking'],
  ['No hills! Fewer activities.', 'Fewer activities', 'No hills!'],
  ['One.   Two', 'Three', 'One. Two. Three'],
  ['One.\nLess walking', 'Less walking', 'One'],
  ['Walk 1.5 km;Less walking', 'Less walking', 'Walk 1.5 km;Less walking. Less walking'],
  ['Less walking. Sea. Less walking!', 'less walking', 'Sea'],
  ['少走路！ 多吃', '少走路', '多吃'],
  ['One.   Two', '  ', 'One.   Two'],
])('"%s" with the suggestion "%s" pressed becomes "%s"', (note, phrase, after) =>
  expect(toggleChipPhrase(note, phrase)).toBe(after),
);

test('a suggestion counts when it is a sentence of the note, whoever wrote it', () => {
  const note = 'less walking; More art. 1.5 km';
  // "km" is only part of the sentence "1.5 km" and the empty phrase never counts, which leaves 2.
  expect(selectedChipCount(note, ['Less walking', 'More art!', 'km', ''])).toBe(2);
  expect(isChipSelected('', '')).toBe(false);
});
