import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';

import { RouteHeader, type RouteHeaderProps } from './RouteHeader';
import { RoutePointsList, type RoutePointsListProps } from './RoutePointsList';

/** The way in words: its title and its rows. */
export const RouteLegend = (props: RouteHeaderProps & RoutePointsListProps) => (
  <Card padded={false} style={{ paddingVertical: space.s }}>
    <RouteHeader {...props} />
    <RoutePointsList {...props} />
  </Card>
);
