import type { IconName } from '@/core/ui/Icon';

const ICONS: Record<string, IconName> = {
  airplane: 'plane',
  bed: 'hotel',
  restaurant: 'restaurant',
  museum: 'museum',
  park: 'park',
  cultural: 'church',
  attraction: 'camera',
  water: 'water',
  mountain: 'mountain',
  city: 'building',
  neighborhood: 'home',
  beach: 'beach',
  waterfall: 'droplet',
  volcano: 'mountain',
  glacier: 'snow',
  forest: 'leaf',
  island: 'beach',
  ski: 'snow',
  surf: 'water',
  diving: 'water',
};

/** For the `icon_name` of a point of a trip's route. */
export const routeIcon = (name: string | null | undefined): IconName =>
  name && Object.hasOwn(ICONS, name) ? ICONS[name] : 'pin';
