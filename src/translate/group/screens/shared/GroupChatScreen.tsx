import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { KeyboardAvoidingView } from '@/platform/screen/keyboard';
import { SoundButton } from '@/translate/lines/SoundButton';

import type { GroupTranslationState } from '../../groupState.types';
import { groupTranslationService as group } from '../../service/groupTranslationService';
import { groupTexts } from '../groupTexts';
import { isOver } from './isOver';
import { GroupComposer } from '../messages/GroupComposer';
import { GroupMessageList } from '../messages/GroupMessageList';
import { GroupLanguagePicker } from './GroupLanguagePicker';
import { NicknameModal } from './NicknameModal';

type Props = {
  state: GroupTranslationState;
  title: string;
  back?: boolean;
  /** Beside the title, after the button for the sound. */
  actions?: ReactNode;
  languageTitle: string;
  onLanguage: (code: string) => void;
  /** In place of a name that isn't given. */
  nameless: string;
  /** At the end of the row below the title. */
  facts?: ReactNode;
  /** Above the messages, also while one scrolls. */
  banner?: ReactNode;
  /** Scrolls with the messages. */
  header?: ReactNode;
  emptyText?: string;
  /** Beside the buttons with which one speaks. */
  trailing?: ReactNode;
};

/** A group that talks: the guide and the travellers see the same conversation. */
export function GroupChatScreen(props: Props) {
  const { state, title, back, nameless, languageTitle } = props;
  const { myLanguage, myName } = state;
  const t = useTexts(groupTexts, commonTexts);
  const [sheet, setSheet] = useState<'language' | 'name' | null>(null);
  const close = () => setSheet(null);
  const language = getLanguageByCode(myLanguage)?.nativeName ?? myLanguage;
  const name = myName || nameless;
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <Screen
        back={back}
        title={title}
        scroll={false}
        padded={false}
        overTab={false}
        actions={
          <>
            <SoundButton isMuted={state.ttsMuted} onPress={group.toggleTtsMuted} />
            {props.actions}
          </>
        }
      >
        <View style={styles.toolbar}>
          <Chip
            small
            icon="translate"
            style={styles.chip}
            title={language}
            label={t('common.labelled', { label: languageTitle, text: language })}
            onPress={() => setSheet('language')}
          />
          <Chip
            small
            icon="edit"
            style={styles.chip}
            title={name}
            label={t('common.labelled', { label: t('group_translate.rename_title'), text: name })}
            onPress={() => setSheet('name')}
          />
          <View style={styles.fill} />
          {props.facts}
        </View>
        {props.banner && <View style={styles.banner}>{props.banner}</View>}
        <GroupMessageList state={state} header={props.header} emptyText={props.emptyText} />
        {!isOver(state) && <GroupComposer state={state} trailing={props.trailing} />}
        <GroupLanguagePicker
          visible={sheet === 'language'}
          title={languageTitle}
          language={myLanguage}
          onSelect={props.onLanguage}
          onClose={close}
        />
        <NicknameModal
          visible={sheet === 'name'}
          name={myName}
          onSave={(text) => void group.setMyName(text)}
          onClose={close}
        />
      </Screen>
    </KeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  toolbar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
  chip: { flexShrink: 1 },
  banner: {
    gap: space.s,
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
});
