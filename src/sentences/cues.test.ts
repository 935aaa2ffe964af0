import { DIRECTIONS_CUE, QUESTION_CUE, TOMORROW_CUE, TRIP_WORD } from './cues';

const cues = { DIRECTIONS_CUE, QUESTION_CUE, TOMORROW_CUE, TRIP_WORD };

test.each([
  ['TOMORROW_CUE', 'what are we doing tomorrow', true],
  ['TOMORROW_CUE', '¿qué hacemos mañana?', true],
  ['TOMORROW_CUE', 'esta mañana', false],
  ['TOMORROW_CUE', 'the day after tomorrow', false],
  ['TOMORROW_CUE', 'on fait quoi après-demain', false],
  ['TOMORROW_CUE', 'was steht heute Morgen an', false],
  ['TOMORROW_CUE', 'أين نأكل الغداء', false],
  ['QUESTION_CUE', '¿Qué hora es', true],
  ['QUESTION_CUE', 'où est la gare', true],
  ['QUESTION_CUE', 'Rome？', true],
  ['DIRECTIONS_CUE', '서울역 길안내', true],
  ['TRIP_WORD', 'رحلاتي', true],
] as const)('%s in "%s": %s', (cue, request, is) => {
  expect(cues[cue].test(request)).toBe(is);
});
