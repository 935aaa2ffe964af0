import { useTexts } from '@/core/texts/useTexts';

import { Mark } from './Mark';
import { overlayTexts } from './overlayTexts';

/** Below a row whose text was hard to read. */
export function UnsureTag() {
  const t = useTexts(overlayTexts);
  return <Mark kind="warning" icon="warning" text={t('picture_translate.may_be_inaccurate')} />;
}
