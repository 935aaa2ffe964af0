/*
 * Takes the selector through a whole choice, from measuring the chips to editing in the sheet.
 * Form keeps the chosen tags in state, so that each press comes back as new props, and layOut
 * feeds in the widths by hand.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useState } from 'react';

import { clock } from '@/platform/clock/clock';
import '@/core/ui/SheetPanel';

import { FocusTagsCategorySelector } from './FocusTagsCategorySelector';

/**
 * Hidden elements must be included, because the ruler's chips sit inside an aria-hidden layer.
 */
const layOut = (id: string | RegExp, width: number) =>
  screen
    .getAllByTestId(id, { includeHiddenElements: true })
    .forEach((view) => fireEvent(view, 'layout', { nativeEvent: { layout: { width } } }));

function Form({ tags }: { tags: string[] }) {
  const [chosen, setChosen] = useState(tags);
  return <FocusTagsCategorySelector selectedTags={chosen} onTagsChange={setChosen} />;
}

test('a tag that the rows do not show is chosen, counted, and can be dropped behind "More"', async () => {
  render(<Form tags={['old_tag']} />);
  layOut('focus-tags-compact', 330);
  layOut(/^focus-tag-measure-/, 160);
  // The chips are measured but the button is not, so the ruler has not reported yet and there are
  // no rows.
  expect(screen.queryByRole('button')).toBeNull();
  layOut('focus-tags-more-measure', 90);

  const row = screen.getAllByRole('checkbox').map((chip) => chip.props.accessibilityLabel);
  expect(row[0]).toMatch(/Family Friendly/);
  // Two chips of 160 fit into 330. The last row keeps 90 for the button and 26 for the picture of
  // old_tag, which leaves room for one chip: 2 + 2 + 2 + 1.
  expect(row).toHaveLength(7);
  fireEvent.press(screen.getByRole('checkbox', { name: /Iconic Sites/ }));
  fireEvent.press(screen.getByRole('button', { name: 'More (1)' }));
  fireEvent.press(await screen.findByRole('checkbox', { name: /Diving/ }));
  fireEvent.press(screen.getByRole('tab', { name: 'Budget Level' }));
  fireEvent.press(screen.getByRole('checkbox', { name: /Splurge/ }));
  fireEvent.press(screen.getByRole('button', { name: '4 tags selected' }));
  fireEvent.press(screen.getByRole('checkbox', { name: 'Old tag' }));
  fireEvent.press(screen.getByRole('button', { name: 'Done' }));
  await act(() => clock.advance(1000));
  // Diving and Splurge stand in no row; Iconic Sites does, and old_tag has been dropped.
  screen.getByRole('button', { name: 'More (2)' });
  expect(screen.getByRole('checkbox', { name: /Iconic Sites/ })).toBeChecked();
});
