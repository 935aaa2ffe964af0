import { NavigationContext } from 'expo-router/react-navigation';
import { use, useEffect, useEffectEvent, useState } from 'react';

import { purchases } from '@/booking/payment/purchases';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { pushOnce } from '@/core/ui/pushOnce';
import { useAfterSheet } from '@/core/ui/useAfterSheet';

import { textsOf } from '../criteria/addressTexts';
import { flightFormRoute, readFlightResults } from '../criteria/flightResultsRoute';
import type { ForTrip } from '../criteria/forTrip';
import { categoryOf, type SearchCategory } from '../criteria/searchCategories';
import { latestSearchFormDates } from '../criteria/searchFormDates';
import { searchTexts } from '../criteria/searchTexts';
import type { ResultsRoute, SearchFormProps } from '../forms/searchForm.types';
import { CategoryTiles } from './CategoryTiles';
import { searchViews } from './searchViews';

export interface AddItemSheetProps {
  visible: boolean;
  onClose: () => void;
  /** The traveller is back from flights without having bought any, and may want to look for others. */
  onReopen?: () => void;
  /** What the forms begin with, as the Search tab's address has it. */
  address: Record<string, string>;
  /** What that for hotels begins with, where the next room is needed elsewhere. */
  stay?: Record<string, string>;
  /** What is found can join it. */
  forTrip?: ForTrip;
  /** Begins with the form of this category. */
  category?: string;
}

type FormProps = Pick<SearchFormProps, 'address' | 'onFound'> & { category: SearchCategory };

function CategoryForm({ category, ...props }: FormProps) {
  const { Form } = searchViews[category.id];
  return <Form inSheet title="" isAsked={false} {...props} />;
}

/** The form that led to these flights, with the dates that were chosen among them. */
function flightFormAsLeft({ params }: ResultsRoute): Record<string, string> {
  const { search, formId } = readFlightResults(params);
  const dates = formId && latestSearchFormDates(formId);
  return flightFormRoute({ ...search, ...dates }).params;
}

/** Looks for something to add to a trip, without leaving it. */
export function AddItemSheet({ onReopen, address, stay, forTrip, ...props }: AddItemSheetProps) {
  const { visible } = props;
  const t = useTexts(searchTexts);
  const afterSheet = useAfterSheet();
  const [chosen, setChosen] = useState<SearchCategory | undefined>();
  /** Where the flights are that the traveller looks at meanwhile, and how much was bought before. */
  const [away, setAway] = useState<{ flights: ResultsRoute; bought: number } | null>(null);
  const [flightForm, setFlightForm] = useState<Record<string, string>>({});
  const category = chosen ?? categoryOf(props.category);

  const screen = use(NavigationContext);
  const comeBack = useEffectEvent(() => {
    if (!away) return;
    setAway(null);
    const hasBought = purchases.count() !== away.bought;
    setFlightForm(hasBought ? {} : flightFormAsLeft(away.flights));
    if (hasBought) setChosen(undefined);
    else onReopen?.();
  });
  useEffect(() => screen?.addListener('focus', () => comeBack()), [screen]);

  function close(): void {
    setChosen(undefined);
    setFlightForm({});
    props.onClose();
  }
  function show(results: ResultsRoute): void {
    const comesBack = category?.id === 'flights';
    if (comesBack) props.onClose();
    else close();
    afterSheet(() => {
      setAway(comesBack ? { flights: results, bought: purchases.count() } : null);
      pushOnce({ ...results, params: { ...results.params, ...textsOf({ ...forTrip }) } });
    });
  }

  const own: Partial<Record<string, typeof address>> = { flights: flightForm, hotels: stay };
  return (
    <BottomSheet
      visible={visible}
      onClose={close}
      title={t(category ? category.title : 'add_item.title')}
      scroll={!category}
      padded={!category}
      testID="add-item-sheet"
    >
      {category ? (
        <CategoryForm category={category} address={own[category.id] ?? address} onFound={show} />
      ) : (
        <CategoryTiles onSelect={setChosen} />
      )}
    </BottomSheet>
  );
}
