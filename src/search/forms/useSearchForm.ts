import { useEffect, useEffectEvent, useState } from 'react';

import type { StateStore } from '@/core/tools/createStateStore';
import { useStore } from '@/core/tools/useStore';
import { useOnLeaving } from '@/core/ui/useOnLeaving';

interface State<Values> {
  values: Values;
  problem: string | null;
  isLocating: boolean;
  isSearching: boolean;
}

interface SearchForm<Values, Found> {
  store: StateStore<State<Values>>;
  check: () => boolean;
  search: () => Promise<Found | null>;
  begin: (isAsked: boolean) => Promise<Found | null>;
  leave: () => void;
  /** For forms that follow what is chosen in their results. */
  follow?: () => () => void;
}

/** A form on its screen: `show` gets what it finds, also at once when results were asked for. */
export function useSearchForm<Form, Values, Found>(
  open: () => Form & SearchForm<Values, Found>,
  isAsked: boolean,
  show: (found: Found) => void,
) {
  const [form] = useState(open);
  const { values, problem, isLocating, isSearching } = useStore(form.store);
  const showFound = (found: Found | null) => found && show(found);
  const begin = useEffectEvent(() => void form.begin(isAsked).then(showFound));
  useEffect(() => {
    begin();
    return form.follow?.();
  }, [form]);
  useOnLeaving((what) => what === 'screen' && form.leave());
  return {
    form,
    values,
    isSearching,
    problem,
    /** For the button that searches. */
    submit: {
      busy: isSearching || isLocating,
      onPress: () => void (form.check() && form.search().then(showFound)),
    },
  };
}
