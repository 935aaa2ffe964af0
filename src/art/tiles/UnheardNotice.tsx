import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { ErrorNotice } from '@/core/ui/ErrorNotice';

interface Props {
  studio: { heard: boolean; failure: unknown; isLoading: boolean; load: () => Promise<unknown> };
}

/** Nobody could say yet what is painted. */
export function UnheardNotice({ studio: { heard, failure, isLoading, load } }: Props) {
  if (heard || !failure) return null;
  return (
    <ErrorNotice
      text={getNetworkErrorMessage(failure)}
      busy={isLoading}
      onRetry={() => void load()}
    />
  );
}
