/** On the phone the router asks by itself where an address leads. */
export function beginAt(_pathOf: (address: string) => string): void {}
