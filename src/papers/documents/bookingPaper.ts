import { getApiUrl } from '@/core/client/env';
import type { BookingDocument } from '@/records/trip';

import type { Paper } from './documentsApi';
import { bookingPaperId } from './keptDocuments';

const CONTENT: Record<string, string> = {
  pdf: 'application/pdf',
  image: 'image/*',
  text: 'text/plain',
};

/** Null where the backend has no file. */
export const fileAddress = ({ file_url: address }: BookingDocument): string | null =>
  address ? (address.startsWith('http') ? address : getApiUrl(address)) : null;

/** A ticket or a confirmation, to be kept on the phone and shown like the traveller's own papers. */
export const bookingPaper = (document: BookingDocument): Paper => ({
  id: bookingPaperId(document.id),
  name: document.filename,
  filename: document.filename,
  doc_type: 'booking_confirmation',
  content_type: CONTENT[document.file_type] ?? 'application/octet-stream',
  created_at: document.created_at ?? '',
  analysis_status: 'completed',
  file_url: fileAddress(document) ?? undefined,
});
