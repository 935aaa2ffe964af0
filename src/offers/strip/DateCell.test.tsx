import { render, screen } from '@testing-library/react-native';

import { setLocale } from '@/core/texts/texts';

import { DateCell } from './DateCell';

test.each([
  ['en', /IDR\n10/],
  ['fr', /871\nIDR/],
] as const)('a long price breaks beside its currency: in %s', (locale, lines) => {
  setLocale(locale);
  const price = { amount: 10_172_871, currency: 'IDR', status: 'ready', isLowest: false } as const;
  const cell = { ...price, date: '2027-05-03', search: {} };
  render(<DateCell cell={cell} none="" isSelected={false} onPress={jest.fn()} />);
  expect(screen.getByText(/IDR/).props.children).toMatch(lines);
});
