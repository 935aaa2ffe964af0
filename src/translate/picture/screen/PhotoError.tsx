/*
 * Turns the error of the last run into a banner, or into a download card when only a reading pack
 * is missing. The error code picks both the words and the button, if there is one. The languages
 * for the message and for typing come from the failed photo as far as it left any behind.
 */
import { StyleSheet } from 'react-native';

import { showAssistants } from '@/assistant/sheet/openAssistants';
import { formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { languageName } from '@/core/languages/languageNames';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button, type ButtonProps } from '@/core/ui/Button';
import { pushOnce } from '@/core/ui/pushOnce';
import { openAppSettings } from '@/platform/sharing/openAddress';

import { DrawnPhoto } from '../overlay/DrawnPhoto';
import type { PictureTranslationState } from '../pictureState.types';
import { errorTexts } from './errorTexts';
import { ReadingPackCard } from './ReadingPackCard';
import type { PictureLanguages } from './usePictureLanguages';

type Props = { state: PictureTranslationState; languages: PictureLanguages };

/** Why the last photo wasn't translated, with the way on. */
export function PhotoError({ state, languages }: Props) {
  const t = useTexts(errorTexts);
  const { errorCode, failedImageUri, ocrDownload, result, runLanguages } = state;
  // The download's language comes first, as it belongs to the photo that failed, then that of the
  // run, and last the one chosen now. With a download for 'th' while 'zh' is chosen, this is 'th'.
  const source = ocrDownload?.sourceLang ?? runLanguages?.source ?? languages.source;
  // The target becomes user and the photo's language other, which is also the side named for the
  // keyboard. Thai into English gives user 'en' and other 'th'.
  const type = () =>
    void pushOnce({
      pathname: '/live-translate',
      params: {
        user: ocrDownload?.targetLang ?? languages.target,
        other: source,
        keyboard: 'other',
      },
    });
  // Both are needed, since the card can't be drawn without a pack. The code alone falls through to
  // the banner, with 0 bytes as the size.
  if (errorCode === 'ocr_needs_download' && ocrDownload)
    return (
      <ReadingPackCard
        download={ocrDownload}
        language={source}
        isShown={ocrDownload.imageUri === state.result?.imageUri}
        onType={type}
      />
    );

  const typing: ButtonProps = {
    icon: 'keyboard',
    title: t('picture_translate.translate_by_typing'),
    onPress: type,
  };
  // Codes without an entry, such as too_unclear, get their message alone.
  const waysOn: Partial<Record<NonNullable<typeof errorCode>, ButtonProps>> = {
    model_missing: {
      icon: 'download',
      title: t('picture_translate.get_assistant'),
      onPress: showAssistants,
    },
    camera_permission: {
      icon: 'settings',
      title: t('picture_translate.open_settings'),
      onPress: () => void openAppSettings(),
    },
    ocr_unsupported: typing,
    ocr_unavailable: typing,
  };
  // There may be an error without a code. No button is looked up then, and the text below falls
  // back to 'unknown'.
  const wayOn = errorCode && waysOn[errorCode];
  return (
    <Banner
      kind="error"
      text={t(`picture_translate.error.${errorCode ?? 'unknown'}`, {
        language: languageName(source),
        size: formatDownloadBytes(ocrDownload?.bytes ?? 0),
      })}
    >
      {/* An earlier photo may stand below, and isn't what failed. */}
      {failedImageUri && result && failedImageUri !== result.imageUri && (
        <DrawnPhoto uri={failedImageUri} style={styles.photo} />
      )}
      {wayOn && <Button small kind="secondary" {...wayOn} />}
    </Banner>
  );
}

const styles = StyleSheet.create({ photo: { width: 96, height: 96 } });
