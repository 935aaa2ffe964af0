import type { Action } from '@/tripPages/frame/ActionMenu';
import { modifyAction } from '@/tripPages/frame/modifyAction';
import { offlineLabel } from '@/saving/offlineLabel';
import { offlineTexts } from '@/saving/offlineTexts';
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
];
