import type { HotelGuest } from '@/records/booking';
import type { User } from '@/records/user';

/** Whoever books is the first of those who travel. */
export function ownContact(user: User | null): HotelGuest {
  const [first = '', ...others] = user?.full_name?.trim().split(/\s+/) ?? [];
  const names = [first, others.join(' ')];
  // 山田 太郎 is of the family Yamada.
  if (others.length && /[\p{sc=Han}\p{sc=Hangul}]/u.test(first)) names.reverse();
  return { given_name: names[0], family_name: names[1], email: user?.email ?? '' };
}
