import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { State } from 'react-native-gesture-handler';
import { fireGestureHandler, getByGestureTestId } from 'react-native-gesture-handler/jest-utils';

import { type PriceSeries, PriceTrendChart } from './PriceTrendChart';

const prices = (id: number, label: string, ...all: number[]): PriceSeries => ({
  id,
  label,
  series: all.map((price, i) => ({ date: `2020-03-0${i + 1}`, price })),
});
const one = [prices(1, 'May 1', 500, 450, 520, 480)];
const two = [...one, prices(2, 'June 1', 470, 450)];

const chart = () => screen.getByRole('slider', { name: 'Price trend' });
const open = (seriesList: PriceSeries[]) => {
  const { rerender } = render(<PriceTrendChart seriesList={seriesList} />);
  // The first day is at 10, the last one at 310.
  const layout = { width: 360, height: 200 };
  fireEvent(screen.root, 'layout', { nativeEvent: { layout } });
  return (next: PriceSeries[]) => rerender(<PriceTrendChart seriesList={next} />);
};
const says = (text: string) => expect(chart()).toHaveAccessibilityValue({ text });
const press = (key: string) =>
  fireEvent(chart(), 'keyDown', { nativeEvent: { key }, preventDefault: jest.fn() });
const drag = (...xs: number[]) =>
  act(async () =>
    fireGestureHandler(getByGestureTestId('read-days'), [
      { state: State.BEGAN, x: xs[0] },
      { state: State.ACTIVE, x: xs[0] },
      ...xs.map((x) => ({ x })),
      { state: State.END, x: xs.at(-1) },
    ]),
  );
const tap = (x: number) =>
  act(async () =>
    fireGestureHandler(getByGestureTestId('read-day'), [
      { state: State.BEGAN, x },
      { state: State.ACTIVE, x },
      { state: State.END, x },
    ]),
  );

test('arrow keys and screen readers read off day by day, from today on', () => {
  open(one);
  says('Wed, Mar 4, 2020: $480');
  press('ArrowLeft');
  says('Tue, Mar 3, 2020: $520');
  press('Home');
  says('Sun, Mar 1, 2020: $500');
  press('ArrowLeft');
  says('Sun, Mar 1, 2020: $500');
  fireEvent(chart(), 'accessibilityAction', { nativeEvent: { actionName: 'increment' } });
  says('Mon, Mar 2, 2020: $450');
});

test('a finger reads off the day under it, and new prices end that', async () => {
  const show = open(one);
  const bubble = () => screen.queryByText(/Mar \d, 2020/);
  expect(bubble()).toBeNull();
  await drag(300, 250, 112);
  expect(bubble()).toHaveTextContent(/Mar 2/);
  await tap(20);
  expect(bubble()).toHaveTextContent(/Mar 1/);
  await tap(20);
  expect(bubble()).toBeNull();
  await tap(20);
  show([prices(1, 'May 1', 500, 450, 520, 470)]);
  expect(bubble()).toBeNull();
});

test('each of several is read off, also where it has no price', () => {
  open(two);
  says('Wed, Mar 4, 2020: May 1 $480, June 1 no data');
  press('ArrowLeft');
  press('ArrowLeft');
  says('Mon, Mar 2, 2020: May 1 $450, June 1 $450');
});

test('without a price it says so', () => {
  render(<PriceTrendChart seriesList={[prices(1, '')]} />);
  expect(screen.getByText(/^Collecting price data/)).toBeOnTheScreen();
});
