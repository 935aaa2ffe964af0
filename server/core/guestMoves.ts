import type { Backend } from './backend';

type Move = (backend: Backend, guestId: number, accountId: number) => void;

const moves: Move[] = [];

/**
 * For topics that keep something for an account: it goes along when a guest signs in to one. The guest's
 * trips follow after that, and are as the guest has left them until then.
 */
export const whenGuestMoves = (move: Move) => void moves.push(move);

export const moveGuest: Move = (...guest) => moves.forEach((move) => move(...guest));
