import { renderHook } from '@testing-library/react-native';

import { pendingAnimationTrip } from '@/core/push/pendingMarks';

import type { Overview } from './overview.types';
import { useSingleDayOpening } from './singleDayOpening';

test('a trip of one day opens that day, unless somebody comes for its film', () => {
  const openDay = jest.fn();
  const pageOf = (id: number) =>
    ({
      trip: { id, state: 'planned', day_itineraries: [{ id: 10 * id }] },
      postPlan: { running: false },
      openDay,
    }) as unknown as Overview;
  pendingAnimationTrip.set(5);
  const { rerender } = renderHook((page: Overview) => useSingleDayOpening(page, false), {
    initialProps: pageOf(5),
  });
  pendingAnimationTrip.consume(5);
  rerender(pageOf(5));
  expect(openDay).not.toHaveBeenCalled();
  rerender(pageOf(6));
  expect(openDay).toHaveBeenCalledWith({ id: 60 });
});
