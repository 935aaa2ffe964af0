/** Suppliers write amounts as numbers or as texts. */
export type Amount = number | string | null | undefined;

export function readAmount(value: Amount): number | null {
  const amount = parseFloat(String(value));
  return Number.isFinite(amount) ? amount : null;
}
