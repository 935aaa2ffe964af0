import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { commonTexts } from '@/core/texts/commonTexts';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';
import { network } from '@/platform/network/network';

interface Options<Values, Search, Offer> {
  values: Values;
  /** What the traveller has yet to say, in words. Null: there is enough to search with. */
  missing: (values: Values) => string | null;
  /** Finds out what the form can know by itself. Answers whether it has. */
  findOut?: () => Promise<boolean>;
  searchOf: (values: Values) => Search;
  find: (search: Search) => Promise<Offer[]>;
  /** What is said when a search fails without a reason. */
  failure: () => string;
  /** The results tell the form under it that other dates were chosen there. */
  formId?: string;
}

/** A form behind its fields: what stands in it, and the search that is made with that. */
export function createSearchForm<Values extends object, Search, Offer>({
  values: first,
  missing,
  findOut = async () => true,
  searchOf,
  find,
  failure,
  formId,
}: Options<Values, Search, Offer>) {
  const searches = latest();
  const store = createStateStore({
    values: first,
    /** Why there are no results yet. */
    problem: null as string | null,
    /** The traveller's place is being looked up. */
    isLocating: false,
    isSearching: false,
  });
  const { getState, setState } = store;

  /** Said for as long as it is so. */
  function sayOffline(): void {
    const problem = clientTexts.t('common.network_failed');
    setState({ problem });
    const forget = network.onChange(({ online }) => {
      if (!online) return;
      forget();
      if (getState().problem === problem) setState({ problem: null });
    });
  }

  async function search() {
    const { values, isSearching } = getState();
    if (isSearching) return null;
    if (!network.state().online) {
      sayOffline();
      return null;
    }
    const isCurrent = searches.begin();
    setState({ isSearching: true, problem: null });
    const wanted = searchOf(values);
    try {
      const offers = await find(wanted);
      return isCurrent() ? { search: wanted, offers, formId } : null;
    } catch (error) {
      if (isCurrent()) setState({ problem: getNetworkErrorMessage(error, failure()) });
      return null;
    } finally {
      if (isCurrent()) setState({ isSearching: false });
    }
  }

  return {
    store,
    change: (values: Partial<Values>): void =>
      setState({ values: { ...getState().values, ...values }, problem: null }),
    /** Tells what is missing. Answers whether that is nothing. */
    check(): boolean {
      const what = missing(getState().values);
      if (what) dialog.notice(commonTexts.t('common.missing_information'), what);
      return !what;
    },
    search,
    /** Whoever has already asked gets results as soon as the form knows all that it can find out. */
    async begin(isAsked: boolean) {
      const isWanted = searches.begin();
      if (!(await findOut())) return null;
      return isAsked && isWanted() && !missing(getState().values) ? search() : null;
    },
    /** What is still on its way must not open over whatever the traveller looks at by then. */
    leave(): void {
      searches.cancel();
      setState({ isSearching: false });
    },
  };
}
