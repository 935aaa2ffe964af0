import { render, screen } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';

import { DateCell } from './DateCell';

test.each([
  ['ko', 1_442_075, 'KRW', '₩144만'],
  ['de', 98_500, 'KRW', '98.500\n₩'],
  ['en', 10_172_871, 'IDR', 'IDR\n10.2M'],
  ['fr', 10_172_871, 'IDR', '10,2 M\nIDR'],
] as const)('a long price can still be read: in %s, %s %s', (locale, amount, currency, told) => {
  setLocale(locale);
  const cell = { date: '2027-05-03', search: {}, status: 'ready', isLowest: false } as const;
  const price = { ...cell, amount, currency };
  render(<DateCell cell={price} none="" isSelected={false} onPress={jest.fn()} />);
  const shown = screen.getByText(/₩|IDR/).props.children as string;
  expect(shown.replace(/\u00a0/g, ' ')).toBe(told);
});
