import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { createStateStore } from '@/core/tools/createStateStore';
import type { PaymentSheet, SheetEnding } from '@/platform/payments/stripeSheet.types';

interface Asked {
  secret: string;
  end: (ending: SheetEnding) => void;
}

/** What `StandInSheet` asks for at the moment. */
export const standInAsks = createStateStore<{ asked: Asked | null }>({ asked: null });

/** Stands in for the sheet that takes cards, on the local backend. */
export const standInSheet: PaymentSheet = {
  pay: ({ clientSecret: secret }) =>
    new Promise((done) => {
      const end = (ending: SheetEnding) => {
        if (standInAsks.state.asked?.end === end) standInAsks.setState({ asked: null });
        done(ending);
      };
      standInAsks.setState({ asked: { secret, end } });
    }),
};

export interface AskedAmount {
  amount: number;
  currency: string;
}

export const askedAmount = (secret: string) =>
  apiFetchJSON<AskedAmount>(apiPath`/card_payments/${secret}`);

export const charge = (secret: string): Promise<unknown> =>
  apiFetchJSON(apiPath`/card_payments/${secret}/charge`, repeatable('POST'));
