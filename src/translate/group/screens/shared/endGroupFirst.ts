import { commonTexts } from '@/core/texts/commonTexts';
import { dialog } from '@/core/ui/dialog';

import { groupTranslationService as group } from '../../service/groupTranslationService';
import { groupTexts } from '../groupTexts';

/** The travellers of a group are cut off with its end. */
export function askToEndGroup(end: () => void, stay?: () => void): void {
  const { t } = groupTexts;
  dialog.ask({
    title: t('group_translate.end_confirm_title'),
    message: t('group_translate.end_confirm_message'),
    buttons: [
      { text: commonTexts.t('common.cancel'), style: 'cancel', onPress: stay },
      { text: t('group_translate.end_group'), style: 'destructive', onPress: end },
    ],
  });
}

/** A phone is in one group at a time: joining another would end the one that it hosts. */
export function endGroupFirst(join: () => void, stay?: () => void): void {
  const { isActive, role } = group.getState();
  if (isActive && role === 'host') askToEndGroup(join, stay);
  else join();
}
