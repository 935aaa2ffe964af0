import { useEffect, useState } from 'react';

import { useAuth } from '@/core/session/useAuth';
import { whileCurrent } from '@/core/tools/latest';
import { useStore } from '@/core/tools/useStore';
import { tutorialState } from '@/core/tutorials/tutorialState';
import { lateView } from '@/core/ui/lateView';
import type { TripsNow } from '@/companion/whatToDo/tripsNow';
import { clock } from '@/platform/clock/clock';

import { isUntouched } from './untouched';

const loadSheet = () =>
  import('@/companion/whatToDo/WhatToDoSheet').then((file) => file.WhatToDoSheet);
const WhatToDoSheet = lateView(loadSheet);

/** The first screen is there before anything is suggested. */
const GRACE_MS = 700;

/** What can be suggested now. Null while the traveller wants to be left alone. */
async function lookWhetherDue(userId: number | undefined): Promise<TripsNow | null> {
  const { whatToDoClock } = await import('@/companion/whatToDo/whatToDoClock');
  if (!(await whatToDoClock.isDue())) return null;
  const { fetchTripsNow } = await import('@/companion/whatToDo/tripsNow');
  // A sheet that still had to load would cover what is begun meanwhile.
  const [trips] = await Promise.all([fetchTripsNow(userId), loadSheet()]);
  // Without a network, only a trip under way has something to do.
  return trips.isOnline || trips.today ? trips : null;
}

/** Asks now and then what the traveller wants to do today. Steps aside for a tutorial of the app. */
export function WhatToDoHost() {
  const { user, isLoading } = useAuth();
  const isQuiet = useStore(tutorialState) === null && !isLoading;
  const userId = user?.id;
  const [now, setNow] = useState<TripsNow | null>(null);
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    if (!isQuiet) return;
    return whileCurrent((isCurrent) => {
      const cancel = clock.after(GRACE_MS, async () => {
        const found = await lookWhetherDue(userId).catch(() => null);
        if (!found || !isCurrent() || !isUntouched()) return;
        setNow(found);
        setOpen(true);
      });
      return () => {
        cancel();
        setOpen(false);
      };
    });
  }, [isQuiet, userId]);
  return now && <WhatToDoSheet visible={isOpen} onClose={() => setOpen(false)} now={now} />;
}
