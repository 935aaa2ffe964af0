import { act, render, screen } from '@testing-library/react-native';

import { lateView } from './lateView';
import { Text } from './Text';

test('the code of a sheet loads when it first opens, and it stays to slide away', async () => {
  const Sheet = ({ visible }: { visible: boolean }) => <Text>{visible ? 'open' : 'closing'}</Text>;
  const load = jest.fn(async () => Sheet);
  const LateSheet = lateView(load);
  const { rerender } = await render(<LateSheet visible={false} />);
  expect(load).not.toHaveBeenCalled();
  await act(async () => rerender(<LateSheet visible />));
  expect(screen.getByText('open')).toBeTruthy();
  await rerender(<LateSheet visible={false} />);
  expect(screen.getByText('closing')).toBeTruthy();
});
