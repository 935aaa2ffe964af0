import { useState } from 'react';

import { type ActivityResultsAddress, readActivityResults } from '../criteria/activityResultsRoute';
import { ActivityResults } from './ActivityResults';
import { useKeptAddress } from './useKeptAddress';

export function ActivityResultsScreen({ address }: { address: ActivityResultsAddress }) {
  const [opened] = useState(() => readActivityResults(address));
  const { keepPlace } = useKeptAddress<ActivityResultsAddress>();
  return <ActivityResults {...opened} onPlace={keepPlace} />;
}
