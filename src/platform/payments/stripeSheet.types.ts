export type SheetEnding =
  | { kind: 'completed' }
  /** The traveller has closed the sheet. Their card may have been charged all the same. */
  | { kind: 'canceled' }
  | { kind: 'failed'; message: string };

export interface PaymentSheet {
  /** Opens over the app for the payment that the secret belongs to, and answers when it has closed. */
  pay(payment: { clientSecret: string; returnURL: string }): Promise<SheetEnding>;
}
