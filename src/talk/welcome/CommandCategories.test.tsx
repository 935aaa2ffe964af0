/*
 * Checks which of two handlers a press on a card reaches, first for a guest and then, in the same
 * tree, for somebody signed in.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { CommandCategories } from './CommandCategories';

test('who has no account is led to sign in where that is needed', () => {
  const signIn = jest.fn();
  const run = jest.fn();
  const presses = { onGatedPress: signIn, onRunCommand: run };
  const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }), {});
  render(<CommandCategories signedIn={false} {...presses} />);
  press('Open a trip: Show my trip');
  press('Plan a trip: Plan 7 days in Iceland');
  expect(signIn.mock.calls).toEqual([['voice_my_trips']]);
  screen.rerender(<CommandCategories signedIn {...presses} />);
  press('Open a trip: Show my trip');
  // The guest's press on the trip added nothing here, so 'Show my trip' appears once, after the
  // plan.
  expect(run.mock.calls).toEqual([['Plan 7 days in Iceland'], ['Show my trip']]);
});
