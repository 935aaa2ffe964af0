/*
 * Tests what the two layout previews report to their callers when they are pressed. The callbacks
 * are plain mocks and the previews get fixed props, so no desk or backend takes part. One case
 * covers the payload of a pressed box, the other the new value of a star and the pause while it is
 * being saved.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { DetailsTableLayoutPreview } from './DetailsTableLayoutPreview';
import { ItineraryMapLayoutPreview } from './ItineraryMapLayoutPreview';

test('a press says which box is meant, with the stops that it shows', async () => {
  const onAreaTap = jest.fn();
  await render(
    <ItineraryMapLayoutPreview
      titleDefault="Lisbon"
      dayRouteChain={[1, 2].map((day_index) => ({ day_index, parts: ['Belém'] }))}
      overrides={{ day_route_chain: { '2': { parts: ['Sintra', 'Cascais'] } } }}
      onAreaTap={onAreaTap}
    />,
  );
  await fireEvent.press(screen.getByTestId('itinerary-map-area-title'));
  // Day 2 has 'Belém' by default and 'Sintra', 'Cascais' as its override. The payload has to carry
  // the override, since an editor opened from it must start with the stops that the traveller saw.
  await fireEvent.press(screen.getByTestId('itinerary-map-day-bullet-2'));
  expect(onAreaTap.mock.calls).toEqual([
    ['title'],
    ['day_route_chain', { day_index: 2, parts: ['Sintra', 'Cascais'] }],
  ]);
});

test('a star is turned around, and waits while it is being changed', async () => {
  const pick = {
    day_index: 1,
    attraction_name: 'Belém',
    creator_recommended: true,
    user_day_itinerary_id: 7,
    trip_day_destination_id: 8,
  };
  const onPickToggle = jest.fn();
  const preview = (loadingPickId: number | null) => (
    <DetailsTableLayoutPreview
      sections={[{ day_picks: [pick] }]}
      onPickToggle={onPickToggle}
      loadingPickId={loadingPickId}
    />
  );
  const { rerender } = await render(preview(null));
  const press = () => fireEvent.press(screen.getByTestId('details-table-pick-star-1'));
  await press();
  // 8 is the trip_day_destination_id of the pick, not its itinerary id 7. With it the second press
  // must stay silent, which is why one call is expected after two presses.
  await rerender(preview(8));
  await press();
  expect(onPickToggle.mock.calls).toEqual([[{ ...pick, creator_recommended: false }]]);
});
