import { useState } from 'react';

import { positionOf } from '@/trips/facts/position';

import {
  activityFormRoute,
  type ActivityResultsAddress,
  readActivityResults,
} from '../../criteria/activityResultsRoute';
import { FormFirst } from '../FormFirst';
import { useKeptAddress } from '../useKeptAddress';
import { ActivityResults } from './ActivityResults';

export function ActivityResultsScreen({ address }: { address: ActivityResultsAddress }) {
  const [opened] = useState(() => readActivityResults(address));
  const { keepPlace } = useKeptAddress<ActivityResultsAddress>();
  const { search, offers } = opened;
  if (!offers && !search.location && !positionOf(search))
    return <FormFirst category="activities" route={activityFormRoute(search)} />;
  return <ActivityResults {...opened} onPlace={keepPlace} />;
}
