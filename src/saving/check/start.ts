import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

/** The first screen comes first. */
const WAIT_MS = 3000;

const warn = (error: unknown) => console.warn('[TripReadiness] not started:', error);

async function follow(): Promise<void> {
  const [{ readinessSync }, { tellTripCheck }] = await Promise.all([
    import('./readinessSync'),
    import('./tellTripCheck'),
    session.start(),
  ]);
  tellTripCheck();
  readinessSync.start();
}

/** The next trip is looked after from now on, whatever screen is open. */
export function startTripCheck(): void {
  import('./answerReminders').then(({ answerReminders }) => answerReminders()).catch(warn);
  clock.after(WAIT_MS, () => void follow().catch(warn));
}
