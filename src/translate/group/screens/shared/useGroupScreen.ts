import { useEffect } from 'react';

import { dialog } from '@/core/ui/dialog';
import { useStopListeningOnBlur } from '@/hearing/turns/useStopListeningOnBlur';
import { keepAwake } from '@/platform/screen/keepAwake';
import { useSilentMode } from '@/speaking/useSilentMode';

import { groupTranslationService as group } from '../../service/groupTranslationService';
import { useGroupTranslation } from '../../service/useGroupTranslation';
import { groupTexts } from '../groupTexts';

const isSilentBlocked = ({ silentBlocked }: { silentBlocked: boolean }) => silentBlocked;

/** Tells once why nothing is heard, and again when it happens again. */
function useSilentBlockedAlert(): void {
  const silentBlocked = useGroupTranslation(isSilentBlocked);
  useEffect(() => {
    const { t } = groupTexts;
    if (silentBlocked)
      dialog.notice(
        t('group_translate.silent_mode_title'),
        t('group_translate.silent_mode_message'),
        group.clearSilentBlocked,
      );
  }, [silentBlocked]);
}

function stopListening(): void {
  group.stopHandsFree();
  if (group.getState().turnState === 'listening') void group.stopListening();
}

/** The group goes on without its screen. Only the screen knows when to be silent, and listens. */
export function useGroupScreen(): void {
  const { isSilent } = useSilentMode();
  useEffect(() => group.setSilentModeCheck(() => isSilent), [isSilent]);
  useEffect(() => {
    const mayTurnOff = keepAwake('group-translate-screen');
    return () => {
      mayTurnOff();
      group.setSilentModeCheck(null);
    };
  }, []);
  useStopListeningOnBlur(stopListening);
  useSilentBlockedAlert();
}
