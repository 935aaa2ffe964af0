import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';

import { createPlaceSearch, NOTHING, type SearchedField } from './createPlaceSearch';

/** The search of one place field. Its operations stay the same while the field lives. */
export function usePlaceSearch(field: SearchedField) {
  const [search] = useState(() => createPlaceSearch(field));
  useEffect(() => search.follow(field));
  useEffect(() => search.start(), [search]);
  const { found, ...state } = useStore(search.store);
  return { search, ...state, ...(found.text === field.value.text ? found : NOTHING) };
}
