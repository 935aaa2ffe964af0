/** Before the router reads the page's address: `pathOf` says where it leads in the app. */
export function beginAt(pathOf: (address: string) => string): void {
  const path = pathOf(location.href);
  if (path !== location.href)
    history.replaceState(null, '', path.includes('?') ? path : path + location.search);
}
