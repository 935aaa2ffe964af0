import { useGroupTranslation } from '../../service/useGroupTranslation';
import { useGroupScreen } from '../shared/useGroupScreen';
import { HostedGroup } from './HostedGroup';
import { HostSetup } from './HostSetup';

/** Where a guide opens a group, and finds it again as long as it runs. */
export function GroupTranslateHostScreen() {
  const state = useGroupTranslation();
  const { isActive, role, session } = state;
  useGroupScreen();
  return isActive && role === 'host' && session ? (
    <HostedGroup state={state} session={session} />
  ) : (
    <HostSetup />
  );
}
