import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { LanguageText } from '@/translate/lines/LanguageText';

type Props = {
  source: string;
  sourceLanguage?: string;
  translated: string;
  targetLanguage: string;
  /** More is on its way. */
  grows?: boolean;
  /** At the line's end. */
  children?: ReactNode;
};

/** A text of the photo, and what it means. */
export function TranslatedLine(props: Props) {
  const { source, sourceLanguage, translated, targetLanguage, grows, children } = props;
  return (
    <View style={styles.line}>
      <View style={styles.texts}>
        <LanguageText
          selectable
          language={sourceLanguage}
          color="textSecondary"
          style={styles.source}
        >
          {source}
        </LanguageText>
        <Icon name="arrow-forward" size={16} color="primary" />
        <LanguageText
          selectable={!grows}
          grows={grows}
          language={targetLanguage}
          weight="medium"
          style={styles.translation}
        >
          {translated}
        </LanguageText>
      </View>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  texts: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.s },
  source: { flex: 2 },
  // Most scripts need more room than the signs of a menu.
  translation: { flex: 3 },
});
