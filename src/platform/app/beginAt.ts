/** Where a start without a path leads. On the phone the router asks for that by itself. */
export function beginAt(_path: string): void {}
