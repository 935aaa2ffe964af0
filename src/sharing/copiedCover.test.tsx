import { act, renderHook, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { tripCache } from '@/trips/copies/tripCache';
import { addCovers } from '@/trips/copies/tripCovers';

import { useCloneTrip } from './useCloneTrip';

test('the copy of a saved trip has its picture, and not the file that goes with the saved one', async () => {
  await session.signIn('a', { id: 1 });
  scriptBackend({ 'POST /users/1/user_trip_preferences/5/clone.json': [201, { id: 42 }] });
  const photo = 'https://example.com/tower.jpg';
  const route = [{ name: 'Tower', photos_with_attribution: [{ url: photo }] }];
  await tripCache.saveTrip({ id: 5, type: 'user_trip', user_id: 1, route }, [
    { id: 6, day_index: 1 },
  ]);
  const onCopied = jest.fn();
  const { result } = renderHook(() => useCloneTrip(onCopied));
  act(() => result.current.clone({ id: 5, type: 'user_trip' }, 'file:///saved/tower.jpg'));
  await waitFor(() => expect(onCopied).toHaveBeenCalledWith(42));
  expect(await addCovers({})).toEqual({ 42: photo });
});
