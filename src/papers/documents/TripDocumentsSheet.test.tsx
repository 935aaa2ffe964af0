/*
 * Drives the documents sheet as a traveller would, by pressing its buttons and reading its texts,
 * against a replaced fetch. backend() answers the requests and records those that carry a method,
 * so a test can check both what is said on screen and what was sent. The cases cover uploads,
 * renaming, deleting, the papers of bookings, and a phone that is offline first and then gets its
 * network back. The network and the first answers are set before a render, as the sheet starts to
 * load straight away.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setPickedFile } from '@/platform/files/filePicker.node';
import { files } from '@/platform/files/files';
import { setNetwork } from '@/platform/network/network.node';
import type { Trip } from '@/records/trip';
import type { TripDocument } from '@/records/tripDocument';

import { keptDocuments } from './keptDocuments';
import { TripDocumentsSheet } from './TripDocumentsSheet';

const visa: TripDocument = {
  id: 1,
  name: 'Visa',
  filename: 'visa.pdf',
  doc_type: 'visa',
  byte_size: 2048,
  content_type: 'application/pdf',
  created_at: '2030-01-01',
  analysis_status: 'completed',
};
const receipt: TripDocument = { ...visa, id: 2, name: 'Dinner', doc_type: 'receipt' };
/**
 * 20 × 1024 × 1024 bytes. A file of exactly this size is still sent, while one byte more is turned
 * down on the phone.
 */
const LARGEST = 20_971_520;

/** Answers uploads like this, and says what was sent. */
function backend(answer: readonly [status: number, body: object]) {
  const sent: string[] = [];
  globalThis.fetch = async (address, init) => {
    const { pathname } = new URL(String(address));
    // Asked before the method is looked at, since a request without a method would otherwise be
    // answered with the list.
    if (pathname.endsWith('/download')) return new Response('%PDF');
    if (!init?.method) return new Response(JSON.stringify({ documents: [visa] }));
    // An upload is a form, of which only doc_type is noted, as in 'POST other'; a rename is noted
    // with its JSON text.
    const body = init.body instanceof FormData ? init.body.get('doc_type') : init.body;
    sent.push(`${init.method} ${String(body)}`);
    // The tuple is read at each request, so a test can change the status between two presses.
    return Response.json(answer[1], { status: answer[0] });
  };
  return sent;
}

async function open(): Promise<void> {
  setNetwork({ connected: true, reachable: true, wifi: true });
  render(
    <>
      <TripDocumentsSheet of={{ userId: 1, tripId: 5 }} visible onClose={jest.fn()} />
      <DialogHost />
    </>,
  );
  await screen.findByText('Visa');
}
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test.each<[string, number, Parameters<typeof backend>[0], said: string, sent: number]>([
  ['one byte too much', LARGEST + 1, [201, {}], 'File is too large (max 20MB)', 0],
  ['refused', LARGEST, [422, { error: 'type_not_allowed' }], 'This file type is not supported', 1],
  ['refused in words', 1, [422, { error: 'No room left' }], 'No room left', 1],
  [
    'counted before',
    1,
    [201, { document: receipt, expense: {}, expense_duplicate: true }],
    'Already counted in Real Cost.',
    1,
  ],
])('an upload that is %s says so', async (_what, size, answer, said, calls) => {
  const sent = backend(answer);
  await open();
  // The picked file has to exist, or the last check, that it was removed, would hold without any
  // removal.
  const uri = `${files.cache}chosen`;
  await files.write(uri, 'Dinner');
  setPickedFile({ uri, name: 'dinner.pdf', type: 'application/pdf', size });
  press('Choose File');
  await screen.findByText(said);
  expect(sent).toEqual(Array.from({ length: calls }, () => 'POST other'));
  // A private paper is never left where nobody looks for it.
  expect((await files.info(uri)).exists).toBe(false);
  await act(() => clock.advance(0));
});

test('a name of blanks is sent to nobody, and another one without those around it', async () => {
  const sent = backend([200, { document: { ...visa, name: 'Our visa' } }]);
  await open();
  press('Rename: Visa');
  fireEvent.changeText(screen.getByLabelText('Document name'), '  ');
  press('Save');
  await screen.findByText('Enter a name for the document');
  expect(sent).toEqual([]);
  fireEvent.changeText(screen.getByLabelText('Document name'), ' Our visa ');
  press('Save');
  await screen.findByText('Our visa');
  expect(sent).toEqual(['PATCH {"name":"Our visa"}']);
});

test('a document that only goes at the second press leaves no error behind', async () => {
  // Not readonly, since the status is changed from 500 to 200 between the two tries.
  const answer: [number, object] = [500, {}];
  backend(answer);
  await open();
  const remove = () => {
    press('Delete: Visa');
    press('Delete');
  };
  remove();
  await screen.findByText('Failed to delete the document');
  answer[0] = 200;
  remove();
  await screen.findByText('No documents yet');
  expect(screen.queryByText('Failed to delete the document')).toBeNull();
});

test('a trip with the papers of a booking is never said to have no documents', async () => {
  const booked = { id: 9, filename: 'Hotel.pdf', file_type: 'pdf', source_type: 'email' };
  const trip: Partial<Trip> = { id: 5, type: 'user_trip', booking_documents: [booked] };
  // Requests for the private papers get an empty list and all others the trip, so the sheet has
  // only the booking's paper to show.
  globalThis.fetch = async (address) =>
    Response.json(/trip_documents/.test(String(address)) ? { documents: [] } : trip);
  setNetwork({ connected: true, reachable: true, wifi: true });
  render(<TripDocumentsSheet of={{ userId: 1, tripId: 5 }} visible onClose={jest.fn()} />);
  await screen.findByText('Hotel.pdf');
  screen.getByText('Booking Documents (1)');
  expect(screen.queryByText('No documents yet')).toBeNull();
});

test('without a network a paper that has no copy says so, and comes with the network', async () => {
  // Only the index of trip 7 is written: the visa is listed, but with no uri, which makes it a
  // document without a copy. () => true keeps sync from stopping as outdated.
  await keptDocuments.sync(7, [visa], () => true);
  setNetwork({ connected: false, reachable: false });
  globalThis.fetch = async () => Promise.reject(new TypeError('Failed to fetch'));
  const sheet = (tripId: number) => (
    <TripDocumentsSheet of={{ userId: 1, tripId }} visible onClose={jest.fn()} />
  );
  render(sheet(7));
  await screen.findByText('Not on this phone yet');
  fireEvent.press(screen.getByText('Visa'));
  await screen.findByText(/^This document isn’t on this phone yet/);
  backend([200, {}]);
  act(() => setNetwork({ connected: true, reachable: true }));
  // This notice is the proof that the download arrived: a PDF has no viewer, so once its file is
  // here this text replaces the one about the missing copy.
  await screen.findByText(/^This file type cannot be previewed/);
  screen.unmount();

  setNetwork({ connected: false, reachable: false });
  globalThis.fetch = async () => Promise.reject(new TypeError('Failed to fetch'));
  // Nothing was stored for trip 8, so unlike trip 7 there is not even a list to show offline.
  render(sheet(8));
  await screen.findByText(/^The documents of this trip aren’t on this phone yet/);
  backend([200, {}]);
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('Visa');
  await act(() => clock.advance(0));
});
