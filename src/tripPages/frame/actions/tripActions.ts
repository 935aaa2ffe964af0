/*
 * Gathers what can be done with a trip into one ordered table. A host filters the rows by `when`,
 * keeps their order, and reads icon, label and state from the page at each render. A row either
 * acts through `press` or opens its `Sheet`. An opened sheet is found again by its `key`, so keys
 * have to be unique.
 */
import { filmDoorTexts } from '@/film/screen/filmDoorTexts';
import { documentDoorTexts } from '@/papers/documents/doorTexts';
import { openDocuments } from '@/papers/documents/openDocuments';
import { openExpenses } from '@/papers/expenses/openExpenses';
import { realCostTexts } from '@/papers/expenses/realCostTexts';
import { offlineLabel } from '@/saving/offlineLabel';
import { offlineTexts } from '@/saving/offlineTexts';
import { likeTexts } from '@/sharing/likeTexts';
import { likeTrip } from '@/sharing/likeTrip';
import { isOwnersPage } from '@/trips/isOwnersPage';

import { hasFilm, playFilm } from '../pageFilm';
import type { Action, ActionPage } from './action.types';
import { copyAction } from './copyAction';
import { modifyAction } from './modifyAction';
import { postersAction, seePostersAction } from './postersAction';
import { searchAction } from './searchAction';
import { shareAction } from './shareAction';
import { transportAction } from './transportAction';
import { trackingsAction } from './trackingsAction';

/**
 * Shared by `save` and `saved`, which differ in condition and icon but toggle the same thing. The
 * label falls back to an empty text because the page may have no `saving`.
 */
const saving = {
  label: ({ saving }: ActionPage) =>
    saving ? offlineLabel(offlineTexts.t, saving.status, saving.percent) : '',
  press: ({ saving }: ActionPage) => saving?.toggle(),
};

/**
 * All that can be done with a trip as a whole: for the pill at the foot of its page, its menu, and
 * the menus of its days. A new action is a new line here.
 */
export const tripActions: readonly Action<ActionPage>[] = [
  {
    key: 'like',
    icon: 'thumb-up',
    // Travellers see how others like their trips, and don't like them themselves.
    when: ({ trip, isOwner }, host) => !!trip && (!isOwner || host === 'pill'),
    // A like needs the share token: a planned trip without one shows the thumb, but can't be
    // pressed.
    disabled: ({ trip, isOwner, isCutOff }) => isOwner || isCutOff || !trip?.share_token,
    count: ({ trip }) => trip?.likes_count ?? 0,
    // An owner's thumb is not marked as done, even if the trip says that they liked it.
    isDone: ({ trip, isOwner }) => !isOwner && !!trip?.liked_by_current_user,
    tutorialTarget: 'tripLike',
    label: ({ trip }) =>
      likeTexts.t(trip?.liked_by_current_user ? 'sharing.unlike' : 'sharing.like'),
    // The page's `patch` goes along with the trip, so the like works on the page's own copy.
    press: ({ trip, patch }) => trip && likeTrip(trip, patch),
  },
  {
    key: 'film',
    icon: 'play',
    when: hasFilm,
    tutorialTarget: 'tripAnimation',
    label: () => filmDoorTexts.t('sharing.play_animation'),
    press: playFilm,
  },
  postersAction,
  seePostersAction,
  copyAction,
  shareAction,
  modifyAction,
  searchAction,
  {
    key: 'documents',
    icon: 'passport',
    when: isOwnersPage,
    label: () => documentDoorTexts.t('trip_documents.title'),
    // A row may be pressed while the page has no trip yet, since `isOwnersPage` doesn't ask for
    // one; the press then does nothing.
    press: ({ trip }) => trip && openDocuments(trip),
  },
  {
    key: 'expenses',
    icon: 'wallet',
    when: isOwnersPage,
    label: () => realCostTexts.t('trip_expenses.title'),
    press: ({ trip }) => trip && openExpenses(trip),
  },
  trackingsAction,
  {
    ...saving,
    key: 'save',
    // This condition and that of `saved` exclude each other, so at most one of the two rows is
    // shown, and neither where the page has no `saving`.
    when: ({ saving }) => !!saving && !saving.isOfflineMode,
    icon: 'cloud-download',
    // No toggling while the state of the copy is still being found out.
    disabled: ({ saving }) => saving?.status === 'checking',
  },
  {
    ...saving,
    key: 'saved',
    when: ({ saving }) => !!saving?.isOfflineMode,
    icon: 'cloud-check',
    color: 'priceLowest',
  },
  transportAction,
];
