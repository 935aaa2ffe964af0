import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { dialog } from '@/core/ui/dialog';

import { PackageForm } from './PackageForm';

test('a tour is searched for with what is known of it', async () => {
  const onFound = jest.fn();
  const notice = jest.spyOn(dialog, 'notice').mockImplementation();
  render(<PackageForm title="Tours" address={{}} isAsked={false} onFound={onFound} />);
  const submit = () => act(async () => fireEvent.press(screen.getByText('Search packages')));
  await submit();
  expect(notice).toHaveBeenCalledWith('Where are you going?', 'Enter a country, region or city.');
  await act(async () => fireEvent.changeText(screen.getByLabelText('Where'), ' Peru '));
  fireEvent.press(screen.getByText('2 adults'));
  fireEvent.press(await screen.findByLabelText('More Children'));
  fireEvent.changeText(screen.getByLabelText('Budget per person in US$ (optional)'), 'US$ 00150');
  await submit();
  expect(onFound.mock.calls).toEqual([
    [
      {
        pathname: '/search/package-results',
        params: {
          place: 'Peru',
          party: '3',
          adults: '2',
          ages: '8',
          language: 'en',
          budget: '150',
        },
      },
    ],
  ]);
});
