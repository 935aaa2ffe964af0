import { lateView } from '@/core/ui/lateView';

import type { StopDetailsProps } from './StopDetails';

/** Lists of stops show before the code that tells more of each. */
export const LateDetails = lateView<StopDetailsProps>(() =>
  import('./StopDetails').then((file) => file.StopDetails),
);
