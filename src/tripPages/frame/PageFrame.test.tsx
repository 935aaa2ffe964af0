import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { ScrollView, Text } from 'react-native';

import { MenuButton } from '@/core/ui/MenuButton';
import { Skeleton } from '@/core/ui/Skeleton';
import { clock } from '@/platform/clock/clock';

import type { Action } from './actions/action.types';
import { ActionMenu } from './actions/ActionMenu';
import { PageFrame } from './PageFrame';
import type { Block } from './tripPage.types';
import { usePageFrame } from './usePageFrame';

const always = () => true;

function ShownPage({ blocks }: { blocks: Block<object>[] }) {
  const frame = usePageFrame(false);
  return (
    <PageFrame
      frame={frame}
      title="Lisbon"
      scrolledTitle="Three days in Lisbon"
      blocks={blocks}
      page={{}}
      skeleton={null}
      reload={async () => undefined}
    />
  );
}

const scrollTo = (y: number, height = 800) =>
  fireEvent.scroll(screen.UNSAFE_getByType(ScrollView), {
    nativeEvent: { contentOffset: { y }, layoutMeasurement: { height } },
  });

test('a late block loads when it comes near, and one that fails takes nothing along', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  const Weather = () => <Text>Sunny</Text>;
  const weather = jest.fn(async () => Weather);
  const broken = jest.fn(() => Promise.reject(new Error('no code')));
  render(
    <ShownPage
      blocks={[
        { key: 'broken', place: 'page', when: always, late: broken, room: 50 },
        { key: 'weather', place: 'page', when: always, late: weather, room: 200 },
      ]}
    />,
  );
  const [first, second] = screen.UNSAFE_getAllByType(Skeleton);
  const place = (room: typeof first, y: number) =>
    act(async () => fireEvent(room, 'layout', { nativeEvent: { layout: { y } } }));
  await place(first, 0);
  await place(second, 5000);
  expect(broken).toHaveBeenCalledTimes(1);
  expect(weather).not.toHaveBeenCalled();

  await act(async () => scrollTo(4000));
  screen.getByText('Sunny');
  // What has come stays.
  await act(async () => scrollTo(0));
  screen.getByText('Sunny');
  expect(weather).toHaveBeenCalledTimes(1);
  expect(warn).toHaveBeenCalledTimes(1);
  warn.mockRestore();
});

test('a page that is left while it scrolls is found as it was', () => {
  render(<ShownPage blocks={[]} />);
  scrollTo(500);
  scrollTo(0, 0);
  screen.getByText('Three days in Lisbon');
  scrollTo(0);
  screen.getByText('Lisbon');
});

test('a floating block hears whether somebody is there', async () => {
  const Bar: Extract<Block<object>, { View: unknown }>['View'] = ({ awake }) => (
    <Text>{awake ? 'here' : 'away'}</Text>
  );
  render(<ShownPage blocks={[{ key: 'bar', place: 'floating', when: always, View: Bar }]} />);
  screen.getByText('here');
  await act(() => clock.advance(3000));
  screen.getByText('away');
  scrollTo(10);
  screen.getByText('here');
});

test('a menu has the actions that apply, and keeps a sheet that one opens', () => {
  const press = jest.fn();
  const actions: Action<string>[] = [
    { key: 'share', icon: 'share', when: always, label: (name) => `Share ${name}`, press },
    { key: 'hidden', icon: 'share', when: () => false, label: () => 'Hidden', press },
    {
      key: 'note',
      icon: 'edit',
      when: always,
      label: () => 'Note',
      Sheet: ({ page, visible, onClose }) => (
        <Text onPress={onClose}>{`${page}: ${visible ? 'open' : 'closed'}`}</Text>
      ),
    },
  ];
  render(<ActionMenu page="Lisbon" actions={actions} />);
  const { items } = screen.UNSAFE_getByType(MenuButton).props;
  expect(items.map(({ label }: { label: string }) => label)).toEqual(['Share Lisbon', 'Note']);
  act(() => void items[0].onPress());
  expect(press).toHaveBeenCalledWith('Lisbon');
  act(() => void items[1].onPress());
  fireEvent.press(screen.getByText('Lisbon: open'));
  screen.getByText('Lisbon: closed');
});
