import { arabicLineToText, normalizeArabicLetters, toLogicalOrder } from './arabicLine';

test.each([
  ['a word', 'مالس', 'سلام'],
  ['brackets still enclose their word', '(با)', '(اب)'],
  ['a price within a line', 'ب 12.5 ا', 'ا 12.5 ب'],
  ['Latin words keep their order', 'ةكبش WiFi 24h', 'WiFi 24h شبكة'],
  ['Arabic digits do, too', '٣٠:١٢ ةعاس', 'ساعة ٣٠:١٢'],
  ['nothing but blanks', '  ', '  '],
  ['nothing', '', ''],
])('%s is put into the order of reading', (_, drawn, read) => {
  expect(toLogicalOrder(drawn)).toBe(read);
});

test.each([
  ['ur', 'كى', 'کی'],
  ['fa-IR', 'كتابي', 'کتابی'],
  ['ar-EG', 'کبیر علی', 'كبير على'],
  ['ar', 'یَوم', 'يَوم'],
  ['tr', 'كى', 'كى'],
  [undefined, 'كى', 'كى'],
])('letters take the forms of %s', (language, read, written) => {
  expect(normalizeArabicLetters(read, language)).toBe(written);
});

test('a drawn line becomes text of its language', () => {
  expect(arabicLineToText('12 كيك', 'fa')).toBe('کیک 12');
});
