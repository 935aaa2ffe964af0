/*
 * Edits the note that goes with a recommendation and stores it through recommend. Both buttons
 * share one save path: saving sends true with the note, removing sends false with an empty one.
 * What was stored goes up through onSaved and comes back as now, which decides whether the remove
 * button shows. The draft is seeded from now once and then lives here, so a failed save does not
 * cost the words.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { failureOf } from '@/core/client/failure';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { LONGEST_OPINION } from '@/records/opinion';

import { BadgeChips } from './BadgeChips';
import { recommend, type Recommendation, type RecommendedRow } from './recommend';
import { recommendationTexts } from './recommendationTexts';

interface Props {
  at: RecommendedRow;
  /** As it is stored. */
  now: Recommendation;
  onSaved: (stored: Recommendation) => void;
}

/** What the maker of a trip tells others of one of its stops. */
export function RecommendationEditor({ at, now, onSaved }: Props) {
  const t = useTexts(recommendationTexts, commonTexts);
  const [note, setNote] = useState(now.creator_note ?? '');
  // One value holds the outcome of the last save: null means none, or edited since; 'saving' locks
  // the inputs; 'saved' replaces the character count with a confirmation; an object carries the
  // text of the error.
  const [state, setState] = useState<'saving' | 'saved' | { error: string } | null>(null);
  const isSaving = state === 'saving';

  function write(text: string) {
    // The field and the badge chips both write through here, so the cut at LONGEST_OPINION and the
    // reset of the last outcome hold for both.
    setNote(text.slice(0, LONGEST_OPINION));
    setState(null);
  }
  async function save(creator_recommended: boolean, creator_note: string) {
    setState('saving');
    try {
      // If recommend throws, neither onSaved nor setNote runs: a failed removal of the note 'Go'
      // leaves 'Go' in the field and the remove button in place.
      onSaved(await recommend(at, { creator_recommended, creator_note }));
      setNote(creator_note);
      // After a removal the hint goes back to the character count, which is then 0.
      setState(creator_recommended ? 'saved' : null);
    } catch (error) {
      const { message } = failureOf(error);
      setState({ error: message ?? t('creator_recommendation.save_failed') });
    }
  }

  return (
    <View style={styles.editor} testID="creator-recommendation-editor">
      <BadgeChips value={note} onChange={write} disabled={isSaving} />
      <TextField
        label={t('creator_recommendation.note_placeholder')}
        labelHidden
        placeholder={t('creator_recommendation.note_placeholder')}
        value={note}
        onChangeText={write}
        editable={!isSaving}
        multiline
        error={state !== null && typeof state === 'object' ? state.error : null}
        hint={
          state === 'saved'
            ? t('creator_recommendation.saved')
            : t('creator_recommendation.char_count', { count: note.length, most: LONGEST_OPINION })
        }
        testID="creator-recommendation-note"
      />
      <View style={styles.foot}>
        {now.creator_recommended && (
          <Button
            small
            kind="quiet"
            title={t('creator_recommendation.remove')}
            disabled={isSaving}
            onPress={() => void save(false, '')}
            testID="creator-recommendation-remove"
          />
        )}
        <Button
          small
          title={t('common.save')}
          busy={isSaving}
          onPress={() => void save(true, note)}
          testID="creator-recommendation-save"
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  editor: { gap: space.m },
  foot: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'flex-end', gap: space.s },
});
