/*
 * Renders the panel and a table row and works them as a user would, by button names and
 * accessibility actions. One menu result serves the panel tests, with variations made by spreading
 * it. The clock is moved by hand, because some effects come only after a sheet has had time to
 * close.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
import { clipboard } from '@/platform/sharing/clipboard';
import type {
  PictureTranslationResult,
  TranslatedTextBlock,
} from '@/translate/kept/pictureResult.types';
// Takes a while to load, and otherwise does so when the sheet opens.
import '@/core/ui/SheetPanel';

import { PictureImagePanel } from './PictureImagePanel';
import { TableRow } from './TableRow';

/**
 * Rows differ in height on the photo only; 0.1 and 0.3 are shares of a photo that is 1000 pixels
 * wide.
 */
const dish = (
  y: number,
  originalText: string,
  translatedText: string,
  more?: Partial<TranslatedTextBlock>,
): TranslatedTextBlock => ({
  originalText,
  translatedText,
  boundingBox: { x: 0.1, y, width: 0.3, height: 0.06 },
  ...more,
});

const peanuts = { name: 'peanuts', level: 'contains' as const };
/**
 * The first two blocks are a price and a word that stays the same, and the first test expects
 * neither to be drawn. The other three cover a named allergen, an unchecked and uncertain dish,
 * and a checked dish with nothing named.
 */
const menu: PictureTranslationResult = {
  id: 'menu',
  imageUri: 'menu.jpg',
  detectedText: '',
  translatedText: '',
  sourceLanguage: 'zh',
  targetLanguage: 'en',
  imageWidth: 1000,
  imageHeight: 1000,
  hasBoundingBoxes: true,
  contentType: 'menu',
  timestamp: 0,
  textBlocks: [
    dish(0.1, '¥38', '38 Yuan'),
    dish(0.3, 'Pizza', 'Pizza'),
    dish(0.5, '宫保鸡丁', 'Kung Pao chicken', { allergens: [peanuts], allergenCheck: 'checked' }),
    dish(0.7, '麻婆豆腐', 'Mapo tofu', { allergenCheck: 'unchecked', uncertain: true }),
    dish(0.9, '米饭', 'Rice', { allergenCheck: 'checked' }),
  ],
};

const reading = { speakingIndex: null, onListen: jest.fn(), onRetake: jest.fn() };
const passing = () => act(() => clock.advance(1000));
/**
 * Takes the last button of that name, since the panel and an open sheet can both have one. The
 * async act lets promises started by the press settle before the next check.
 */
const press = async (name: string) => {
  await act(async () => void fireEvent.press(screen.getAllByRole('button', { name }).at(-1)!));
};
/**
 * Nothing is measured in a test, so the size of the compared photo is sent by hand, through its
 * hint. A plain photo has no such hint and is left as it is.
 */
const open = (result: PictureTranslationResult) => {
  render(<PictureImagePanel result={result} {...reading} />);
  const layout = { width: 360, height: 400 };
  const hint = screen.queryByText('Drag to compare');
  if (hint) fireEvent(hint, 'layout', { nativeEvent: { layout } });
};

test('a pressed translation opens in full, and says what is known of its allergens', async () => {
  const write = jest.spyOn(clipboard, 'write').mockResolvedValue(true);
  open(menu);
  expect(screen.queryByText(/Yuan|Pizza/)).toBeNull();

  await press('Kung Pao chicken');
  screen.getByText(/宫保鸡丁/);
  screen.getByText(/Contains: peanuts/);
  await press('Listen');
  // The index counts all text blocks, including the two that aren't drawn, so the first visible
  // dish is 2.
  expect(reading.onListen).toHaveBeenCalledWith(2, '宫保鸡丁', 'Kung Pao chicken');
  await press('Copy');
  expect(write).toHaveBeenCalledWith('Kung Pao chicken');
  screen.getByText('Copied');
  await press('Close');
  await passing();

  // Checked with nothing named still reads as unknown, never as free of allergens.
  await press('Rice');
  screen.getByText(/Allergens unknown/);
  await press('Close');
  await passing();

  await press('Mapo tofu, May be inaccurate');
  screen.getByText(/Allergens not checked/);
  screen.getByText('Hard to read');
  await press('Retake photo');
  // The press alone doesn't start the retake; it comes once, after the clock has moved on.
  expect(reading.onRetake).not.toHaveBeenCalled();
  await passing();
  expect(reading.onRetake).toHaveBeenCalledTimes(1);
});

test('the divider is moved without a finger, and stops at the photo’s edge', () => {
  open(menu);
  const divider = screen.getByRole('slider');
  const move = (actionName: string) =>
    fireEvent(divider, 'accessibilityAction', { nativeEvent: { actionName } });
  move('increment');
  expect(divider).toHaveAccessibilityValue({ now: 60, text: '60%' });
  // Starting from 60, eight steps of 10 would lead to -20, so this shows that the value is held at
  // 0.
  for (let i = 0; i < 8; i++) move('decrement');
  expect(divider).toHaveAccessibilityValue({ now: 0 });
});

test('a photo whose texts have no places is shown as it is', async () => {
  open({ ...menu, hasBoundingBoxes: false });
  expect(screen.queryByRole('slider')).toBeNull();
  await press('Full screen');
  expect(screen.queryByRole('button', { name: 'Show Original' })).toBeNull();
  await press('Close');
});

// Two translations for two cells are joined with a comma. One translation for two cells can't be
// matched, so the translation of the whole row is read.
test.each([
  [['Soup', '5 €'], 'Soup, 5 €'],
  [['Soup'], 'Soup for 5 €'],
])(
  'of a table’s row with the translations %j, %j is read aloud',
  async (translatedCells, spoken) => {
    const onSpeak = jest.fn();
    const row = dish(0, 'Soupe 5 €', 'Soup for 5 €', { cells: ['Soupe', '5 €'], translatedCells });
    const languages = { sourceLanguage: 'fr', targetLanguage: 'en' };
    // The phone is silent here, and the press must reach onSpeak all the same.
    render(<TableRow block={row} {...languages} isSpeaking={false} isSilent onSpeak={onSpeak} />);
    await press('Listen');
    expect(onSpeak).toHaveBeenCalledWith(spoken);
  },
);
