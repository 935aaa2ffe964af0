import { TranslatedCopy } from '../overlay/TranslatedCopy';
import { ReadingProgress } from './ReadingProgress';
import { RecentPhotos } from './RecentPhotos';
import { ResultText } from './ResultText';
import { StreamedLines } from './StreamedLines';
import type { PictureScreen } from './usePictureScreen';

type Props = {
  screen: PictureScreen;
  /** The photo stands in a column of its own. */
  isWide: boolean;
};

/** What is known of the photo's text so far, line by line. */
export function TextSide({ screen, isWide }: Props) {
  const { state, languages } = screen;
  const { step, isProcessing, result } = state;
  if (isProcessing)
    return step === 'translating' ? (
      <StreamedLines state={state} languages={languages} />
    ) : (
      <ReadingProgress step={step} />
    );
  return (
    <>
      {result && isWide && (
        <TranslatedCopy
          result={result}
          speakingIndex={screen.speakingIndex}
          onListen={screen.speakRow}
          onRetake={screen.capture}
        />
      )}
      {result && <ResultText result={result} screen={screen} />}
      <RecentPhotos screen={screen} />
    </>
  );
}
