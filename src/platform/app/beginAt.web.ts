export function beginAt(path: string): void {
  if (location.pathname === '/') history.replaceState(null, '', path + location.search);
}
