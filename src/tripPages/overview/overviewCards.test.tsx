import { fireEvent, render, screen } from '@testing-library/react-native';

import { ENV } from '@/core/client/env';
import { DialogHost } from '@/core/ui/dialog';
import * as opener from '@/platform/sharing/openAddress';
import type { Trip } from '@/records/trip';

import { RegionAlertBanner } from './banners/RegionAlertBanner';
import { BookingDocuments } from './documents/BookingDocuments';
import type { Overview } from './overview.types';

const pageOf = (trip: Partial<Trip>) => ({ trip }) as Overview;

test('stops in doubt are named, three at first', () => {
  const destinations = ['Alfama', 'Belém', 'Chiado', 'Sintra'].map((name, id) => ({
    id,
    day: id + 1,
    name,
    status: id === 3 ? 'needs_review' : 'correcting',
  }));
  const region_alert = { count: 4, correcting: 3, needs_review: 1, destinations };
  render(<RegionAlertBanner page={pageOf({ region_alert })} />);
  screen.getByText(/correcting 3 of them\. Please check one yourself/);
  expect(screen.queryByText('Sintra')).toBeNull();
  fireEvent.press(screen.getByText('Show 1 more'));
  screen.getByText('Sintra');
  screen.getByText('Day 4 · Please check');
  fireEvent.press(screen.getByText('Hide this notice'));
  expect(screen.queryByText(/Places to check/)).toBeNull();
});

test('documents open in the browser, and only web pages do', async () => {
  const open = jest.spyOn(opener, 'openAddress').mockResolvedValue();
  const document = { file_type: 'pdf', source_type: 'email' };
  const booking_documents = [
    { ...document, id: 1, filename: 'Hotel', file_url: '/files/a' },
    { ...document, id: 2, filename: 'Flight', file_url: 'https://example.com/b' },
    { ...document, id: 3, filename: 'Trick', file_url: 'httpx:alert(1)' },
    { ...document, id: 4, filename: 'Lost' },
  ];
  render(
    <>
      <BookingDocuments page={pageOf({ booking_documents })} />
      <DialogHost />
    </>,
  );
  for (const { filename } of booking_documents) fireEvent.press(screen.getByText(filename));
  await screen.findByText('Cannot open this file');
  screen.getByText('This file is not available');
  expect(open.mock.calls).toEqual([[`${ENV.API_URL}/files/a`], ['https://example.com/b']]);
});
