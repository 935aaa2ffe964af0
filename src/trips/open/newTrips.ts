import { listeners } from '@/core/session/sessionSteps';

const followers = listeners();

/**
 * The traveller has a trip more. Every way to one ends here: planned, imported, copied, joined or
 * taken over, so that the phone gets ready for it at once.
 */
export const tellNewTrip = (): void => followers.all.forEach((follow) => void follow());

export const onNewTrip = followers.add;
