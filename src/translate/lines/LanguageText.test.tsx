/*
 * Checks how a text follows its own language rather than the app's: the side it is set on, the
 * voice that speaks it, and whether what was heard counts as noisy.
 */
import { render, screen } from '@testing-library/react-native';
import type { TextStyle } from 'react-native';

import * as direction from '@/platform/language/direction';
import * as speech from '@/hearing/turns/speechService';
import { ttsProvider } from '@/speaking/ttsProvider';
import { isNoisyTurn } from './isNoisyTurn';
import { languageRowStyle } from './languageDirection';
import { LanguageText } from './LanguageText';
import { speakText } from './speakText';

// React Native swaps left and right when the app runs from right to left, so "left" for Arabic
// there means the right edge. "auto" has no known direction and gets neither mark nor writing
// direction.
test.each([
  ['ar', false, '\u200f', 'rtl', 'right'],
  ['ar', true, '\u200f', 'rtl', 'left'],
  ['en-GB', true, '\u200e', 'ltr', 'right'],
  ['auto', true, '', undefined, 'left'],
])('a text in %s, the app from right to left: %s', async (language, isRtl, mark, writes, side) => {
  jest.spyOn(direction, 'isRightToLeft').mockReturnValue(isRtl);
  await render(<LanguageText language={language}>Cairo القاهرة</LanguageText>);
  const text = screen.getByText(/Cairo/);
  if (mark) expect(text.props.children).toBe(`${mark}Cairo القاهرة`);
  const style = { textAlign: side, ...(writes && { writingDirection: writes }) };
  expect(text).toHaveStyle(style as TextStyle);
  // A row turns only where the language runs against the app, as Arabic does in an app from left
  // to right.
  const turns = !!mark && (writes === 'rtl') !== isRtl;
  expect(languageRowStyle(language)).toEqual(turns ? { flexDirection: 'row-reverse' } : undefined);
});

test('a text is spoken in its language, and silence is not', async () => {
  const speak = jest.spyOn(ttsProvider, 'speak').mockResolvedValue();
  await speakText('   ', 'ja');
  await speakText('はい', 'ja');
  await speakText('是', 'zh-TW', 0.9);
  // The blank text never reaches the provider. A bare "ja" gets its region, "zh-TW" stays, and the
  // rate is 1 unless given.
  expect(speak.mock.calls).toEqual([
    ['はい', { language: 'ja-JP', rate: 1 }],
    ['是', { language: 'zh-TW', rate: 0.9 }],
  ]);
});

test('only what the app’s own rough models heard is noisy', () => {
  const byOurs = jest.spyOn(speech, 'lastTurnHeardByOurModel').mockReturnValue(true);
  // Even when our model did the hearing, English and Chinese aren't noisy; Swahili is, with or
  // without a region.
  expect(['en', 'zh-TW', 'sw', 'sw-KE'].map(isNoisyTurn)).toEqual([false, false, true, true]);
  byOurs.mockReturnValue(false);
  expect(isNoisyTurn('sw')).toBe(false);
});
