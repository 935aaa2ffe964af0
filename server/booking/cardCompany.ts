import { randomUUID } from 'node:crypto';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';

interface Payment {
  amount: number;
  currency: string;
  /** "closed": it can never be charged any more. */
  state: 'open' | 'charged' | 'closed';
}

/**
 * Stands in for the company that charges cards. Whoever knows a payment's secret may pay it: that is
 * the payment sheet, which tells nobody else about the card.
 */
export const cardCompanyOf = stateOf(({ database }: Backend) => {
  database.run(`CREATE TABLE IF NOT EXISTS card_payments (
    secret TEXT PRIMARY KEY, amount REAL NOT NULL, currency TEXT NOT NULL, state TEXT NOT NULL)`);

  const find = (secret: string) =>
    database.get<Payment>(
      'SELECT amount, currency, state FROM card_payments WHERE secret = ?',
      secret,
    );
  const turn = (secret: string, state: Payment['state']) =>
    database.run(
      "UPDATE card_payments SET state = ? WHERE secret = ? AND state = 'open'",
      state,
      secret,
    );

  return {
    find,
    open(amount: number, currency: string): string {
      const secret = `local_${randomUUID()}`;
      database.run("INSERT INTO card_payments VALUES (?, ?, ?, 'open')", secret, amount, currency);
      return secret;
    },
    /** Answers whether it is paid. However often one presses, it is paid once. */
    charge(secret: string): boolean {
      turn(secret, 'charged');
      return find(secret)?.state === 'charged';
    },
    /** Answers whether it was paid before. If not, it never will be. */
    close(secret: string): boolean {
      turn(secret, 'closed');
      return find(secret)?.state === 'charged';
    },
  };
});
