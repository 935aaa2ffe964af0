/** "EUR 103.30", as the card's own bill has it. */
export const amountText = (currency: string, amount: number): string =>
  `${currency} ${amount.toFixed(2)}`;
