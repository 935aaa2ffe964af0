import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
import * as opener from '@/platform/sharing/openAddress';

import { PartnerBookingButton } from './PartnerBookingButton';
import type { AffiliateLink } from './partnerLinks';

const expedia: AffiliateLink = {
  provider: 'expedia',
  type: 'flight',
  url: 'https://expedia.example/flights',
  displayName: 'affiliate.book_on_expedia',
};
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('the only partner opens at once', async () => {
  const opened = jest.spyOn(opener, 'openAddress').mockResolvedValue();
  const onOpen = jest.fn();
  render(<PartnerBookingButton links={[expedia]} onOpen={onOpen} />);
  screen.getByText('Price may differ on Expedia.');
  await act(async () => press('Book on Expedia'));
  expect(opened).toHaveBeenCalledWith(expedia.url);
  expect(onOpen).toHaveBeenCalledWith(expedia);
});

test('with a booking in the app one chooses, and that comes after the sheet', async () => {
  const book = jest.fn();
  render(<PartnerBookingButton links={[expedia]} own={{ label: 'Book here', onPress: book }} />);
  press('Book Now');
  await screen.findByText('Choose a booking site');
  screen.getByRole('button', { name: 'Book on Expedia' });
  press('Book here');
  expect(book).not.toHaveBeenCalled();
  await act(() => clock.advance(1000));
  expect(book).toHaveBeenCalledTimes(1);
  expect(screen.queryByText('Choose a booking site')).toBeNull();
});

test('without a partner there is only a button where the app sells it, or a form says what it needs', () => {
  const onMissing = jest.fn();
  const own = { label: 'Book here', onPress: jest.fn() };
  render(<PartnerBookingButton links={[]} own={own} />);
  expect(screen.queryByRole('button')).toBeNull();
  render(<PartnerBookingButton always links={[]} own={own} title="Book a room" />);
  press('Book a room');
  screen.getByRole('button', { name: 'Book here' });
  render(<PartnerBookingButton links={[]} onMissing={onMissing} />);
  press('Book Now');
  expect(onMissing).toHaveBeenCalledTimes(1);
});
