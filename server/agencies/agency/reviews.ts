import type { AgencyReview } from '@/records/agency';
import type { Backend } from '../../core/backend';
import { stateOf } from '../../core/stateOf';
import { type Agency, profileOf } from './tours';

interface Row {
  trip_id: number;
  agency_id: number;
  doc: string;
}

export const reviewsOf = stateOf(openReviews);

/** What travellers say of agencies. It stays when they delete their trip. */
function openReviews({ database }: Backend) {
  database.run(`CREATE TABLE IF NOT EXISTS agency_reviews (
    trip_id INTEGER PRIMARY KEY, agency_id INTEGER NOT NULL, doc TEXT NOT NULL)`);

  /** The newest first. */
  const all = (agency: Agency): AgencyReview[] => [
    ...database
      .all<Row>('SELECT * FROM agency_reviews WHERE agency_id = ? ORDER BY trip_id DESC', agency.id)
      .map(({ doc }) => JSON.parse(doc) as AgencyReview),
    ...profileOf(agency).reviews,
  ];

  return {
    all,
    rating(agency: Agency): number {
      const stars = all(agency).map(({ rating }) => rating);
      const sum = stars.reduce((so_far, rating) => so_far + rating, 0);
      return stars.length ? Math.round((10 * sum) / stars.length) / 10 : 0;
    },
    isReviewed: (tripCopyId: number): boolean =>
      !!database.get('SELECT 1 FROM agency_reviews WHERE trip_id = ?', tripCopyId),
    add: (tripCopyId: number, agencyId: number, review: Omit<AgencyReview, 'id' | 'reply'>) =>
      database.run(
        'INSERT INTO agency_reviews VALUES (?, ?, ?)',
        ...[tripCopyId, agencyId, JSON.stringify({ ...review, id: database.newId(), reply: '' })],
      ),
  };
}
