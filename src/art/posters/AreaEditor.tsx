/*
 * Edits one box of a poster and saves it through the desk. The start value comes from the texts
 * written for this variant, the defaults and the trip's name, and from then on it lives in local
 * state. The stops of a single day are shown as a choice, other boxes as a text field. Saving
 * turns either form into one value and hands it to writeArea inside desk.edit; the sheet closes
 * after that has succeeded.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import type { TripSummaryVariant } from '@/records/tripSummary';

import { areaText, dayStops, partsFromString, type PosterArea, writeArea } from './posterAreas';
import type { PosterPage } from './posterPage.types';
import { posterTexts } from './posterTexts';
import { StopChoice } from './StopChoice';

const MAX_LENGTH = 1500;

interface Props {
  page: PosterPage;
  variant: TripSummaryVariant;
  area: PosterArea;
  title: string;
  onClose: () => void;
}

/** What one box of a poster says. Stays open until it is saved. */
export function AreaEditor({ page, variant, area, title, onClose }: Props) {
  const t = useTexts(posterTexts, commonTexts);
  const { desk, state, tripName, dayId } = page;
  const [text, setText] = useState(() =>
    areaText(area, state.written[variant].texts, state.defaults, tripName),
  );
  // Built once from the text of the first render, so later typing doesn't reach it. Null means
  // that the text field is shown, which is also the case for a route while the whole trip is
  // chosen.
  const [stops, setStops] = useState(() =>
    area.key === 'day_route_chain' && dayId !== null
      ? dayStops(area.day, partsFromString(text), state.defaults)
      : null,
  );
  const [step, setStep] = useState<'writing' | 'saving' | 'failed'>('writing');

  async function save(): Promise<void> {
    // An empty list is truthy, so unticking every stop saves [] and does not fall back to the
    // text. With Belém kept and Sintra not, the value is ['Belém'].
    const value = stops ? stops.flatMap(({ name, kept }) => (kept ? name : [])) : text;
    setStep('saving');
    try {
      // The callback gets the texts from the desk at the time of the edit. Building on
      // state.written from this render could drop a change made since.
      await desk.edit(variant, (before) => writeArea(before, area, value));
      onClose();
    } catch (error) {
      console.warn('[posters] not saved:', error);
      // The sheet stays open with what was written, and the button can be pressed again because
      // step is no longer 'saving'.
      setStep('failed');
    }
  }

  return (
    <View style={styles.area}>
      {stops ? (
        <StopChoice stops={stops} onChange={setStops} />
      ) : (
        <TextField
          labelHidden
          label={title}
          multiline
          autoFocus
          maxLength={MAX_LENGTH}
          value={text}
          onChangeText={setText}
          hint={`${t('trip_summary_generator.editor.helper')} ${text.length}/${MAX_LENGTH}`}
          testID="inline-area-editor-input"
        />
      )}
      {step === 'failed' && (
        <Banner kind="error" text={t('trip_summary_generator.error.toggle_failed')} />
      )}
      <Button
        wide
        title={t('common.save')}
        busy={step === 'saving'}
        onPress={() => void save()}
        testID="inline-area-editor-save"
      />
    </View>
  );
}

const styles = StyleSheet.create({ area: { gap: space.l, paddingBottom: space.s } });
