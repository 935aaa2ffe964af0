/*
 * Checks a sheet's life as a user meets it: how it closes, when a tap beside it counts, where it
 * stands, and what a link to another screen does to it. The panel loads on demand, so each test
 * first waits for something inside it with a `find` query. Time passes only as the tests advance
 * the shared clock, which lets them look at a sheet midway through its slide.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { NavigationContainerRefContext, NavigationContext } from 'expo-router/react-navigation';
import { Dimensions, type DimensionValue, Text } from 'react-native';

import { clock } from '@/platform/clock/clock';

import { BottomSheet } from './BottomSheet';
import { Button } from './Button';
import { SheetsBeside } from './sheetsBeside';
import { TextField } from './TextField';
// Takes a while to load, and otherwise does so when the sheet opens.
import './SheetPanel';

// The trip is both the content and the reason to be open. With null, the new props have neither
// title nor text, so "About Lisbon" can only come from the last visible props that the sheet kept.
test('a sheet slides away as it was, and takes no second press on the way', async () => {
  const save = jest.fn();
  const sheet = (trip: string | null) => (
    <BottomSheet visible={!!trip} onClose={jest.fn()} title={trip ?? ''}>
      {trip && <Text>{`About ${trip}`}</Text>}
      <Button title="Save" onPress={save} />
    </BottomSheet>
  );
  render(sheet('Lisbon'));
  fireEvent.press(await screen.findByRole('button', { name: 'Save' }));
  screen.rerender(sheet(null));
  screen.getByText('About Lisbon');
  // The button is still there during the slide, but this press must not arrive: the count stays at
  // the one from before closing.
  fireEvent.press(screen.getByRole('button', { name: 'Save' }));
  expect(save).toHaveBeenCalledTimes(1);
  // Has to outlast `SHEET_MS`, after which the sheet drops its content.
  await act(() => clock.advance(1000));
  expect(screen.queryByText('About Lisbon')).toBeNull();
});

test('a second quick tap on what opens a sheet leaves it open', async () => {
  const close = jest.fn();
  render(
    <BottomSheet visible onClose={close} title="Days">
      <Text>Day 1</Text>
    </BottomSheet>,
  );
  await screen.findByText('Day 1');
  // The backdrop is hidden from accessibility, so the query must include hidden elements. It
  // listens to the responder and not to presses, hence this event.
  const tapBeside = () =>
    fireEvent(
      screen.getByTestId('bottom-sheet-backdrop', { includeHiddenElements: true }),
      'responderRelease',
    );
  // The clock hasn't moved since opening, so this tap counts as the second half of a double tap.
  tapBeside();
  expect(close).not.toHaveBeenCalled();
  await act(() => clock.advance(1000));
  tapBeside();
  expect(close).toHaveBeenCalledTimes(1);
});

test.each<[string, number, number, DimensionValue]>([
  ['beside what it is about, where a page has two panes', 1280, 800, 616],
  ['over the page on an upright window', 800, 1280, '100%'],
])('a sheet stands %s', async (_, width, height, expected) => {
  // Kept to be put back at the end, as the window's size is shared with the tests that follow.
  const before = { window: Dimensions.get('window'), screen: Dimensions.get('screen') };
  Dimensions.set({ ...before, window: { ...before.window, width, height } });
  render(
    <SheetsBeside value>
      <BottomSheet visible onClose={jest.fn()} testID="sheet">
        <Text>Day 1</Text>
      </BottomSheet>
    </SheetsBeside>,
  );
  expect(await screen.findByTestId('sheet')).toHaveStyle({ width: expected });
  act(() => Dimensions.set(before));
});

// The columns after the name: what is typed into the field, whether the sheet belongs to the whole
// app or to one screen, and how many times it is closed by the link.
test.each([
  ['closes a sheet', '', false, 1],
  ['leaves a sheet on its screen when something is written in it', 'Monday: Belém', false, 0],
  ['closes what would lie in front of it', 'Monday: Belém', true, 1],
])('a link %s', async (_, written, isOfWholeApp, closed) => {
  const close = jest.fn();
  let key = 'plan';
  let tell = () => {};
  // Stands in for both the app's navigation and the screen's. It reads `key` at each call, so
  // changing that variable is the navigating, and `tell` then informs the sheet. A sheet of the
  // whole app counts as focused on any route, one of a screen only on "plan".
  const navigation = {
    getCurrentRoute: () => ({ key }),
    isFocused: () => isOfWholeApp || key === 'plan',
    addListener: (_event: string, listener: () => void) => {
      tell = listener;
      return () => {};
    },
  };
  render(
    <NavigationContainerRefContext value={navigation as never}>
      <NavigationContext value={navigation as never}>
        <BottomSheet visible onClose={close} title="Import">
          <TextField label="Text" />
        </BottomSheet>
      </NavigationContext>
    </NavigationContainerRefContext>,
  );
  const field = await screen.findByLabelText('Text');
  if (written) fireEvent.changeText(field, written);
  key = 'shared trip';
  act(() => tell());
  expect(close).toHaveBeenCalledTimes(closed);
  // What follows concerns only the sheet that stayed open with "Monday: Belém" in it.
  if (closed) return;
  const pressEscape = () => fireEvent(field, 'requestClose');
  // While another screen is in front, Escape must not close the sheet that waits behind it. Back
  // on "plan", the same key closes it.
  pressEscape();
  expect(close).not.toHaveBeenCalled();
  key = 'plan';
  act(() => tell());
  pressEscape();
  expect(close).toHaveBeenCalledTimes(1);
});
