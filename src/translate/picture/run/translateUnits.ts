import type { PictureContentType, TranslatedTextBlock } from '../../kept/pictureResult.types';
import { throttleStreamUpdates } from '../../lines/throttleStreamUpdates';
import type { LayoutUnit } from '../layout/layoutUnit.types';
import { looksLikeAssistantReply } from '../layout/photoContent';
import type { PictureRun } from './pictureRun';
import { pictureVoice } from './pictureVoice';
import { translateUnit } from './translateUnit';

export interface PictureLanguages {
  source?: string;
  target: string;
}

/** One after the other, each shown and read aloud while it is being written. */
export async function translateUnits(
  units: LayoutUnit[],
  kind: PictureContentType,
  { source = 'auto', target }: PictureLanguages,
  run: PictureRun,
): Promise<TranslatedTextBlock[]> {
  const done: TranslatedTextBlock[] = [];
  const errors: unknown[] = [];
  const showProgress = () =>
    run.show({
      translationProgress: { completed: done.length, total: units.length },
      streamingBlocks: [...done],
      streamingBlockIndex: done.length,
      streamingText: '',
    });
  showProgress();
  // Whoever has silenced the beginning doesn't want to hear the rest.
  const { isCurrent: isHeard } = pictureVoice.begin(target);
  for (const unit of units) {
    const speech = isHeard() ? pictureVoice.begin(target) : null;
    const showText = throttleStreamUpdates((streamingText) => run.show({ streamingText }));
    const { block, spoken, error } = await run.after(
      translateUnit(unit, {
        kind,
        source,
        target,
        signal: run.signal,
        onPartialResult(text) {
          // The bars of a table aren't words, and what the model says to us isn't for the traveller.
          if (!unit.cells && !looksLikeAssistantReply(text)) speech?.part(text);
          showText(text);
        },
      }),
    );
    speech?.end(spoken);
    done.push(block);
    if (error) errors.push(error);
    showProgress();
  }
  // The same text once more would pass for its translation.
  if (errors.length && errors.length === units.length) throw errors[0];
  // They stay to be read until the result takes their place.
  run.show({ streamingText: undefined });
  return done;
}
