import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import type { AgencyDeparture } from '@/records/departure';

import { departureTexts } from '../departureTexts';
import { JoinForm } from './JoinForm';
import { Joined } from './Joined';
import { joinTexts } from './joinTexts';
import type { Joining } from './useJoining';

const CLOSED = {
  full: 'agency_departure.state_full',
  ended: 'agency_departure.state_ended',
  closed: 'agency_departure.state_closed',
} as const;

interface Props {
  departure: AgencyDeparture;
  joining: Joining;
  agency: string;
  accent?: string;
  openTrip: () => void;
}

/** What a visitor can do about a departure: there is always one thing. */
export function JoinActions(props: Props) {
  const { departure, joining, agency, accent, openTrip } = props;
  const t = useTexts(departureTexts, joinTexts);
  const { state } = departure;
  if (joining.joinedTripId !== null) return <Joined {...props} tripId={joining.joinedTripId} />;
  if (departure.membership)
    return <Button wide fill={accent} title={t('agency_departure.open_trip')} onPress={openTrip} />;
  if (state === 'waitlist') {
    if (joining.request === 'pending')
      return (
        <Banner
          kind="success"
          title={t('agency_departure.requested_title')}
          text={t('agency_departure.requested_body')}
        />
      );
    if (joining.request === 'declined')
      return <Banner kind="warning" text={t('agency_departure.request_declined')} />;
    return (
      <>
        <Banner kind="warning" text={t('agency_departure.waitlist_body', { agency })} />
        <Button
          wide
          fill={accent}
          title={t('agency_departure.request_seat')}
          busy={joining.isBusy}
          onPress={() => void joining.askForSeat()}
        />
      </>
    );
  }
  if (Object.hasOwn(CLOSED, state))
    return <Banner kind="warning" text={t(CLOSED[state as keyof typeof CLOSED])} />;
  return <JoinForm {...props} />;
}
