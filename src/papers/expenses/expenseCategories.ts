/*
 * Pairs each expense category with its icon and turns a category the app doesn't know into
 * 'other', so that a lookup among the icons finds one for what the backend sends.
 */
import type { IconName } from '@/core/ui/Icon';
import { type ExpenseCategory, TRIP_EXPENSE_CATEGORIES } from '@/records/tripExpense';

export const TRIP_EXPENSE_CATEGORY_ICONS = {
  flight: 'plane',
  hotel: 'hotel',
  transportation: 'bus',
  food: 'restaurant',
  activities: 'ticket',
  guide: 'user',
  shopping: 'shopping',
  insurance: 'shield',
  visa: 'globe',
  other: 'card',
} as const satisfies Record<ExpenseCategory, IconName>;

/** The backend may know more of them than the app. */
export const knownCategory = (category: string): ExpenseCategory =>
  TRIP_EXPENSE_CATEGORIES.find((known) => known === category) ?? 'other';
