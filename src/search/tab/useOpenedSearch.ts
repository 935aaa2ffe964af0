import { useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';

import { useRouteParams } from '@/core/ui/routeParams';

import { categoryOf, searchCategories, type SearchCategory } from '../criteria/searchCategories';

/**
 * What the tab was last opened with. `count` grows each time it is opened with something to search
 * for, also with the same once more: a request in words is asked again.
 */
export function useOpenedSearch() {
  const { autoSubmit, ...address } = useRouteParams<string>();
  const { tab } = address;
  const isAsked = autoSubmit === 'true';
  const asked = JSON.stringify(address);
  const [opened, setOpened] = useState({
    address,
    asked,
    isAsked,
    count: 0,
    category: categoryOf(tab) ?? searchCategories[0],
  });
  const isNew = asked !== '{}' && asked !== opened.asked;
  if (isNew || isAsked !== opened.isAsked)
    setOpened({
      address: isNew ? address : opened.address,
      asked: isNew ? asked : opened.asked,
      isAsked,
      count: opened.count + Number(isNew || isAsked),
      category: (isNew || isAsked ? categoryOf(tab) : undefined) ?? opened.category,
    });

  // Going back to the form, or loading it again, must not search once more.
  const navigation = useNavigation<{ setParams: (address: { autoSubmit: undefined }) => void }>();
  useEffect(() => {
    if (isAsked) navigation.setParams({ autoSubmit: undefined });
  }, [isAsked, navigation]);

  const select = (category: SearchCategory) => setOpened({ ...opened, category });
  return { ...opened, select };
}
