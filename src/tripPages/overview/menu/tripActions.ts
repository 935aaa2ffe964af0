import type { Action } from '@/tripPages/frame/ActionMenu';
import { modifyAction } from '@/tripPages/frame/modifyAction';
import { shareAction } from '@/tripPages/frame/shareAction';
import { searchAction } from '@/tripPages/frame/searchAction';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { openExpenses } from '@/papers/expenses/openExpenses';
import { realCostTexts } from '@/papers/expenses/realCostTexts';
import { offlineLabel } from '@/saving/offlineLabel';
import { offlineTexts } from '@/saving/offlineTexts';
import { likeTexts } from '@/sharing/likeTexts';
import { likeTrip } from '@/sharing/likeTrip';
import type { useOfflineMode } from '@/saving/useOfflineMode';

import type { Overview } from '../overview.types';

export interface TripMenuPage extends Overview {
  saving: ReturnType<typeof useOfflineMode>;
}

const saving = {
  label: ({ saving: { status, percent } }: TripMenuPage) =>
    offlineLabel(offlineTexts.t, status, percent),
  press: ({ saving: { toggle } }: TripMenuPage) => toggle(),
};

/** The menu of a trip. A new action is a new line here, and in `dayActions` when days have it, too. */
export const tripActions: Action<TripMenuPage>[] = [
  modifyAction,
  shareAction,
  {
    key: 'like',
    icon: 'thumb-up',
    // One's own trips are liked by others.
    when: ({ trip, tripType }) => tripType === 'public_trip' && !!trip.share_token,
    label: ({ trip }) =>
      likeTexts.t(trip.liked_by_current_user ? 'sharing.unlike' : 'sharing.like'),
    press: ({ trip }) => likeTrip(trip),
  },
  searchAction,
  {
    key: 'documents',
    icon: 'passport',
    when: ({ isOwner }) => isOwner,
    label: () => documentDoorTexts.t('trip_documents.title'),
    press: ({ trip }) => openDocuments(trip),
  },
  {
    ...saving,
    key: 'save',
    when: ({ saving: { isOfflineMode } }) => !isOfflineMode,
    icon: 'cloud-download',
    disabled: ({ saving: { status } }) => status === 'checking',
  },
  {
    ...saving,
    key: 'saved',
    when: ({ saving: { isOfflineMode } }) => isOfflineMode,
    icon: 'cloud-check',
    color: 'priceLowest',
  },
  {
    key: 'expenses',
    when: ({ isOwner }) => isOwner,
    icon: 'wallet',
    label: () => realCostTexts.t('trip_expenses.title'),
    press: ({ trip }) => openExpenses(trip),
  },
];
