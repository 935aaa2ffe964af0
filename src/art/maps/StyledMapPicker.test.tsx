import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { StyledMapPicker } from './StyledMapPicker';

const LIST = 'GET /api/mobile/users/1/user_trip_preferences/7/styled_maps';

test('what may be painted already is not offered anew while the list is missing', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1 } });
  const formal = { id: 1, style: 'formal', status: 'completed', image_url: '/formal.jpg' };
  scriptBackend({
    [LIST]: [
      [500, {}],
      [200, { styled_maps: [formal] }],
    ],
  });
  const stage = { width: 300, height: 600 };
  const scope = { kind: 'utp', id: 7 } as const;
  render(<StyledMapPicker trip={{ id: 7 }} scope={scope} stage={stage} leave={jest.fn()} />);
  const retry = await screen.findByRole('button', { name: 'Try again' });
  expect(screen.queryByLabelText(/Create$/)).toBeNull();
  await act(async () => fireEvent.press(retry));
  await screen.findByLabelText(/Create$/);
  screen.getByLabelText(/: view full screen$/);
});
