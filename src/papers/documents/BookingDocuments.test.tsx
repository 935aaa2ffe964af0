import { fireEvent, render, screen } from '@testing-library/react-native';

import { ENV } from '@/core/client/env';
import { DialogHost } from '@/core/ui/dialog';
import * as opener from '@/platform/sharing/openAddress';

import { BookingDocuments } from './BookingDocuments';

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
      <BookingDocuments page={{ trip: { booking_documents } }} />
      <DialogHost />
    </>,
  );
  for (const { filename } of booking_documents) fireEvent.press(screen.getByText(filename));
  await screen.findByText('Cannot open this file');
  screen.getByText('This file is not available');
  expect(open.mock.calls).toEqual([[`${ENV.API_URL}/files/a`], ['https://example.com/b']]);
});
