// A phone is steered by whoever holds it.
export {};
