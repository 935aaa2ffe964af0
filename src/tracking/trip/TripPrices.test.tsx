import { render, screen } from '@testing-library/react-native';

import { TripPrices } from './TripPrices';

test('the price of a flight that has left is told from those of now', () => {
  const flight = { kind: 'flight', current_price: 141, currency: 'EUR', travelers: 1 };
  const price_trackings = [
    { ...flight, id: 1, origin: 'Munich', destination: 'Rome', outdated: true },
    { ...flight, id: 2, origin: 'Rome', destination: 'Munich' },
  ];
  render(<TripPrices trip={{ price_trackings }} onPress={() => {}} />);
  screen.getByRole('button', {
    name: 'Price tracking: Rome → Munich €141/person, Munich → Rome Outdated €141/person',
  });
  expect(screen.getAllByText('Outdated')).toHaveLength(1);
});
