import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/core/tools/clock';

import { dialog, DialogHost } from './dialog';

const ask = (question: Parameters<typeof dialog.ask>[0]) => act(() => dialog.ask(question));
const goBack = () => fireEvent(screen.getByRole('alert', { hidden: true }), 'requestClose');

beforeEach(() => void render(<DialogHost />));
afterEach(() => act(() => clock.advance(1000)));

test('a hasty second press does not do it twice', () => {
  const remove = jest.fn();
  ask({ title: 'Delete?', buttons: [{ text: 'Delete', style: 'destructive', onPress: remove }] });
  const button = screen.getByRole('button', { name: 'Delete' });
  const press = button.props.onClick;
  act(() => {
    press({ stopPropagation() {} });
    press({ stopPropagation() {} });
  });
  expect(remove).toHaveBeenCalledTimes(1);
});
