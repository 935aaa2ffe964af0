import type { IconName } from '@/core/ui/Icon';
import type { TripDocument, TripDocumentType } from '@/records/tripDocument';

/** In the order in which they are offered. */
const DOCUMENT_ICONS = {
  receipt: 'receipt',
  invoice: 'cash',
  trip_plan: 'map',
  itinerary: 'calendar',
  visa: 'globe',
  passport: 'passport',
  id_card: 'card',
  insurance: 'shield',
  booking_confirmation: 'hotel',
  ticket: 'ticket',
  vaccination_certificate: 'medical',
  other: 'document',
} as const satisfies Record<TripDocumentType, IconName>;

export const TRIP_DOCUMENT_TYPES = Object.keys(DOCUMENT_ICONS) as TripDocumentType[];

/** The backend finds out by itself what it is. */
export const AUTO_DETECT: TripDocumentType = 'other';

/** A newer backend may know more types. */
export const documentIcon = (type: string): IconName =>
  Object.hasOwn(DOCUMENT_ICONS, type) ? DOCUMENT_ICONS[type as TripDocumentType] : 'document';

/** What counts among the costs of the trip. */
export const isExpenseDocType = (type: string): boolean => type === 'receipt' || type === 'invoice';

const PRICELESS = [
  'trip_plan',
  'itinerary',
  'visa',
  'passport',
  'id_card',
  'vaccination_certificate',
];

/** Tickets and the like may say what they have cost, and so may a paper that nobody could make out. */
export const mayNamePrice = ({ doc_type }: TripDocument): boolean => !PRICELESS.includes(doc_type);

export const isAnalyzing = (document: TripDocument): boolean =>
  document.analysis_status === 'pending';

/** How a file is shown. "external": only another app can. */
export function documentViewerMode(
  contentType: string | null | undefined,
): 'image' | 'pdf' | 'text' | 'external' {
  const type = (contentType ?? '').toLowerCase();
  if (type.startsWith('image/')) return 'image';
  if (type === 'application/pdf') return 'pdf';
  return type.startsWith('text/') ? 'text' : 'external';
}
