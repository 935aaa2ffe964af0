import { fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';

import { readCruiseForm } from '../criteria/cruiseResultsRoute';
import { CruiseForm } from './CruiseForm';

test('a region without live prices that can’t be seen among the choices doesn’t count', async () => {
  scriptBackend({
    'GET /api/affiliate_config': [200, { enabled: true, cruise: { live_prices: true } }],
  });
  const address = { start_date: '2099-03-01', end_date: '2099-03-31', destinations: '2,9' };
  const onFound = jest.fn();
  render(<CruiseForm title="Cruises" address={address} isAsked={false} onFound={onFound} />);
  fireEvent.press(await screen.findByText('Find Prices'));
  expect(readCruiseForm(onFound.mock.lastCall[0].params).selected_destinations).toEqual(['9']);
});

test.each([
  ['Min nights, 3', '12', ['12', '12']],
  ['Max nights, 9', '2', ['2', '2']],
  ['Max nights, 9', '14', ['3', '14']],
])(
  'from "%s" to %s: at least so many nights are never more than at most',
  async (field, nights, found) => {
    scriptBackend({
      'GET /api/affiliate_config': [200, { enabled: true, cruise: { live_prices: true } }],
    });
    const address = { start_date: '2099-03-01', end_date: '2099-03-31' };
    const onFound = jest.fn();
    render(<CruiseForm title="Cruises" address={address} isAsked={false} onFound={onFound} />);
    fireEvent.press(screen.getByLabelText(field));
    fireEvent.press(await screen.findByText(nights));
    fireEvent.press(await screen.findByText('Find Prices'));
    const { min_duration, max_duration } = readCruiseForm(onFound.mock.lastCall[0].params);
    expect([min_duration, max_duration]).toEqual(found);
  },
);
