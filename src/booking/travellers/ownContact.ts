import type { HotelGuest } from '@/records/booking';
import type { User } from '@/records/user';

/** Whoever books is the first of those who travel. */
export function ownContact(user: User | null): HotelGuest {
  const [given_name = '', ...names] = user?.full_name?.trim().split(/\s+/) ?? [];
  return { given_name, family_name: names.join(' '), email: user?.email ?? '' };
}
