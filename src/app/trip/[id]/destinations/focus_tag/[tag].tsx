import { useRouteParams } from '@/core/ui/routeParams';
import { FilteredDestinationsScreen } from '@/tripPages/overview/byTag/FilteredDestinationsScreen';
import { tagAddressFrom } from '@/tripPages/overview/byTag/tagPath';

export default function FocusTagScreen() {
  const { tag = '', ...trip } = useRouteParams<'id' | 'tag' | 'type' | 'userId' | 'shareToken'>();
  return (
    <FilteredDestinationsScreen
      key={`${trip.id}/${tag}`}
      address={tagAddressFrom(trip)}
      tag={tag}
    />
  );
}
