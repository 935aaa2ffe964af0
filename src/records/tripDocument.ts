export type TripDocumentType =
  | 'receipt'
  | 'invoice'
  | 'trip_plan'
  | 'itinerary'
  | 'visa'
  | 'passport'
  | 'id_card'
  | 'insurance'
  | 'booking_confirmation'
  | 'ticket'
  | 'vaccination_certificate'
  /** Also sent for "find out yourself". */
  | 'other';

/** A private paper that a traveller keeps with a trip. */
export interface TripDocument {
  id: number | string;
  name: string;
  filename: string;
  doc_type: TripDocumentType;
  byte_size?: number | null;
  content_type: string;
  description?: string | null;
  /** In UTC, so that the texts compare as the times do. */
  created_at: string;
  /** While it is "pending", the backend still reads the file. */
  analysis_status: 'pending' | 'completed' | 'failed';
  /** Of the press that made it. */
  client_key?: string | null;
}

export const ACCEPTED_FILE_TYPES = [
  'application/pdf',
  'text/plain',
  'image/jpeg',
  'image/png',
  'image/webp',
  'image/heic',
  'image/heif',
  'image/gif',
  'application/msword',
  'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
] as const;

export const MAX_FILE_SIZE = 20 * 1024 * 1024;
