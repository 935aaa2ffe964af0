import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

/** The first screen comes first. */
const WAIT_MS = 3000;

const warn = (error: unknown) => console.warn('[TripReadiness] not started:', error);

async function follow(): Promise<void> {
  const [{ readinessSync }, { tellTripCheck }, { completeCopies }] = await Promise.all([
    import('./readinessSync'),
    import('./tellTripCheck'),
    import('../completeCopies'),
    session.start(),
  ]);
  tellTripCheck();
  readinessSync.start();
  completeCopies();
}

/** The next trip is looked after from now on, whatever screen is open. */
export function startTripCheck(): void {
  import('./answerReminders').then(({ answerReminders }) => answerReminders()).catch(warn);
  clock.after(WAIT_MS, () => void follow().catch(warn));
}
