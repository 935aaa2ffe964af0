import { changedStops } from '@/trips/edits/editNews';

/** Before anything is sent that has waited. */
export function startMaps(): void {
  changedStops.listen((news) => {
    // Until the backend has them, the lines that are kept are the only ones there are.
    if (news.isPending) return;
    import('./followChangedStops')
      .then(({ followChangedStops }) => followChangedStops(news))
      .catch((error) => console.warn('[Maps] The old ways of a day are still there:', error));
  });
}
