import { fireEvent, render, screen } from '@testing-library/react-native';

import { ENV } from '@/core/client/env';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { setNetwork } from '@/platform/network/network.node';
import * as opener from '@/platform/sharing/openAddress';

import { bringPapers } from '../bringPapers';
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
      <BookingDocuments page={{ trip: { id: 5, booking_documents } }} />
      <DialogHost />
    </>,
  );
  for (const { filename } of booking_documents) fireEvent.press(screen.getByText(filename));
  await screen.findByText('Cannot open this file');
  screen.getByText('This file is not available');
  expect(open.mock.calls).toEqual([[`${ENV.API_URL}/files/a`], ['https://example.com/b']]);
});

test('without a network a ticket is read from the phone, or said to be missing there', async () => {
  await session.signIn('token', { id: 1 });
  const ticket = { file_type: 'text', source_type: 'upload' };
  const booking_documents = [
    { ...ticket, id: 1, filename: 'Train.txt', file_url: '/files/a' },
    { ...ticket, id: 2, filename: 'Ferry.txt', file_url: 'https://example.com/b' },
  ];
  const sent: Record<string, boolean> = {};
  globalThis.fetch = async (address, init) => {
    const { pathname } = new URL(String(address));
    sent[pathname] = new Headers(init?.headers).has('Authorization');
    if (pathname === '/files/a') return new Response('Seat 14');
    return pathname === '/b'
      ? new Response('', { status: 404 })
      : Response.json({ documents: [], expenses: [], summary: [] });
  };
  const trip = { id: 5, type: 'user_trip', userId: 1 } as const;
  await expect(bringPapers(trip, booking_documents)).rejects.toThrow('404');
  // Nobody else gets the traveller's token.
  expect(sent).toMatchObject({ '/files/a': true, '/b': false });

  setNetwork({ connected: false, reachable: false });
  globalThis.fetch = async () => Promise.reject(new TypeError('Failed to fetch'));
  render(<BookingDocuments page={{ trip: { id: 5, user_id: 1, booking_documents } }} />);
  fireEvent.press(screen.getByText('Train.txt'));
  await screen.findByText('Seat 14');
  fireEvent.press(screen.getByRole('button', { name: 'Close' }));
  fireEvent.press(screen.getByText('Ferry.txt'));
  await screen.findByText(/^This document isn’t on this phone yet/);
});
