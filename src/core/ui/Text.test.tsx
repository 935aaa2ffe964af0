/*
 * Checks how Text allots lines at large font sizes and where it puts invisible joiners.
 */
import { render, screen } from '@testing-library/react-native';
import { PixelRatio } from 'react-native';

import { Text } from './Text';

// At scale 1.5, one line becomes ceil(1.5) = 2 if the text can break; a single word, Hangul
// included, keeps 1.
test.each([
  ['Português', 1],
  ['Português do Brasil', 2],
  ['ポルトガル語', 2],
  ['그룹', 1],
])('in large letters, %s in one line has %i: no word is split', (text, lines) => {
  jest.spyOn(PixelRatio, 'getFontScale').mockReturnValue(1.5);
  render(<Text numberOfLines={1}>{text}</Text>);
  expect(screen.getByText(text)).toHaveProp('numberOfLines', lines);
});

test('a line of Japanese ends neither within Wi-Fi nor within a short fact', () => {
  render(<Text>Wi-Fi接続時に · 問題なし</Text>);
  // `getByText` throws when nothing matches, so it is the assertion.
  screen.getByText('Wi-\u2060Fi接続時に · 問\u2060題\u2060な\u2060し');
});

test('an address in a Japanese message is copied as it was written', () => {
  render(<Text selectable>詳しくは anna-li@example.com へ</Text>);
  screen.getByText('詳しくは anna-li@example.com へ');
});
