import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { StyleSheet } from 'react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { setActive } from '@/platform/app/appState.node';

import { PriceTrackingCompareScreen } from './PriceTrackingCompareScreen';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const flight = (id: number, more: object) => ({
  id,
  adults: 2,
  children_ages: [],
  depart_date: '2020-03-05',
  current_price: '600.00',
  price_series: [{ date: '2020-01-01', price: '600.00' }],
  ...more,
});
const group = {
  key: 'rome',
  label: 'London – Rome',
  currency: 'EUR',
  best_tracking_id: 2,
  recommendation: { recommendation: 'buy', reason: 'Lowest in a month' },
  trackings: [
    flight(1, { return_date: '2020-03-10', drop_pct: -20 }),
    // Some backends write amounts as texts.
    flight(2, {
      one_way: true,
      current_price: '300.0',
      drop_pct: '7.0',
      price_series: [{ date: '2020-01-01', price: '600.0' }],
    }),
    flight(3, { currency: 'JPY', price_series: [{ date: '2020-01-01', price: 90_000 }] }),
    flight(4, { adults: null, current_price: null }),
  ],
};

test('the flights of a route stand beside each other, each for one traveller', async () => {
  scriptBackend({
    'GET /price_trackings/comparison': ['lost', [200, { groups: [{ key: 'oslo' }, group] }]],
  });
  render(<PriceTrackingCompareScreen groupKey="rome" />);
  fireEvent.press(await screen.findByText('Try again'));

  await screen.findByText('4 tracked on this route');
  screen.getByText('Lowest in a month');
  const names = [
    /^Mar 5.–.10, 2020.*2 adults.*20% above start.*€300.*per person$/,
    /^Mar 5, 2020 · one way.*2 adults.*7% below start.*Best current price.*€150.*per person$/,
    /^Mar 5, 2020.*2 adults.*¥300.*per person$/,
    /^Mar 5, 2020.*—$/,
  ];
  const rows = screen.getAllByRole('button', { name: /2020/ });
  expect(rows).toHaveLength(names.length);
  rows.forEach((row, i) => expect(row).toHaveAccessibleName(names[i]));

  // Neither yen nor the price of a whole party belong on the scale of the others.
  const [chart] = screen.root.findAll(
    ({ props }) => props.onLayout && StyleSheet.flatten(props.style)?.height === 200,
  );
  fireEvent(chart, 'layout', { nativeEvent: { layout: { width: 300, height: 200 } } });
  expect(screen.getByRole('slider')).toHaveAccessibilityValue({
    text: /: Mar 5\s–.*€300, Mar 5, 2020 · one way €300$/,
  });
});

test('a route that is no longer tracked when somebody looks again has nothing to compare', async () => {
  scriptBackend({
    'GET /price_trackings/comparison': [
      [200, { groups: [group] }],
      [200, { groups: [] }],
    ],
  });
  render(<PriceTrackingCompareScreen groupKey="rome" />);
  await screen.findByText('4 tracked on this route');
  await act(async () => setActive(true));
  await screen.findByText('Nothing to compare yet');
});
