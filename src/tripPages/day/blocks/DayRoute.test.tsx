import { render, screen } from '@testing-library/react-native';

import type { DayPage } from '../day.types';
import { DayRoute } from './DayRoute';

const castle = { id: 7, name: 'Castle', trip_day_destination_id: 9 };
const day = {
  id: 5,
  day_index: 1,
  destinations: [castle],
  timing_alerts: [
    { day: 1, destination_id: 7, issue: 'arrives_before_opening', fix: { kind: 'reorder' } },
  ],
};

test.each([true, false])(
  'who may edit a day (%s) gets the fix for its opening hours',
  (canEdit) => {
    const page = {
      day,
      trip: { id: 1, day_itineraries: [day] },
      tripType: 'user_trip',
      isOwner: false,
      canEdit,
      offline: false,
      stopEdit: null,
      postPlan: { dayUpdates: new Map(), reloadingDays: [] },
    };
    render(<DayRoute page={page as unknown as DayPage} />);
    expect(screen.queryAllByRole('button', { name: 'Visit it later' })).toHaveLength(
      canEdit ? 1 : 0,
    );
  },
);

test.each([
  ['user_trip', 1],
  ['public_trip', 0],
])('who looks at their own %s can begin to order its day: %i', (tripType, buttons) => {
  const destinations = [castle, { id: 8, name: 'Harbour', trip_day_destination_id: 10 }];
  const page = {
    day: { ...day, destinations },
    trip: { id: 1 },
    tripType,
    isOwner: true,
    canEdit: true,
    stopEdit: { state: { run: null } },
    postPlan: { dayUpdates: new Map(), reloadingDays: [] },
  };
  render(<DayRoute page={page as unknown as DayPage} />);
  expect(screen.queryAllByRole('button', { name: 'Edit' })).toHaveLength(buttons);
});
