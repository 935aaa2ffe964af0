import { act, fireEvent, render, screen } from '@testing-library/react-native';

import * as allCode from '@/platform/app/allCode';
import { setNetwork } from '@/platform/network/network.node';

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

test('a sheet that can’t be fetched says so, and opens when there is a network', async () => {
  jest.spyOn(allCode, 'isCodeMissing').mockReturnValue(true);
  setNetwork({ connected: false });
  const Sheet = ({ visible }: { visible: boolean; onClose: () => void }) => (
    <Text>{visible ? 'open' : 'closed'}</Text>
  );
  const load = jest.fn(async () => Sheet).mockRejectedValueOnce(new Error('Not fetched'));
  const LateSheet = lateView<{ visible: boolean; onClose: () => void }>(load);
  const close = jest.fn();
  render(<LateSheet visible onClose={close} />);
  fireEvent.press(await screen.findByText('OK'));
  expect(close).toHaveBeenCalledTimes(1);
  expect(load).toHaveBeenCalledTimes(1);
  await act(async () => setNetwork({ connected: true }));
  expect(screen.getByText('open')).toBeTruthy();
  expect(screen.queryByText('OK')).toBeNull();
});
