import { useEffect } from 'react';

import { dialog } from '@/core/ui/dialog';
import { useStopListeningOnBlur } from '@/hearing/turns/useStopListeningOnBlur';
import { keepAwake } from '@/platform/screen/keepAwake';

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

/** The group goes on without its screen, which alone listens. */
export function useGroupScreen(): void {
  useEffect(() => keepAwake('group-translate-screen'), []);
  useStopListeningOnBlur(stopListening);
  useSilentBlockedAlert();
}
