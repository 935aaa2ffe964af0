import type { GroupTranslationState } from '../../groupState.types';
import { sessionTexts } from './sessionTexts';

type Connection = Pick<
  GroupTranslationState,
  'connectionState' | 'isOutOfReach' | 'hotspotJoin' | 'hotspotSsid' | 'error'
>;

/** What stands between the traveller and the guide, and whether it passes by itself. */
export function connectionBanner({
  connectionState,
  isOutOfReach,
  hotspotJoin,
  hotspotSsid: ssid,
  error,
}: Connection): { kind: 'warning' | 'error'; text: string } | null {
  const { t } = sessionTexts;
  if (connectionState === 'connecting' || connectionState === 'reconnecting') {
    const text =
      hotspotJoin === 'failed' || hotspotJoin === 'unavailable'
        ? t('group_translate.hotspot_join_help', { ssid })
        : isOutOfReach
          ? t('group_translate.out_of_reach')
          : hotspotJoin === 'joining' && connectionState === 'connecting'
            ? t('group_translate.hotspot_joining', { ssid })
            : t(`group_translate.${connectionState}`);
    return { kind: 'warning', text };
  }
  if (connectionState === 'ended')
    return { kind: 'error', text: t('group_translate.session_ended') };
  if (connectionState === 'error')
    return {
      kind: 'error',
      text: t(`group_translate.error_${error === 'group_full' ? error : 'unauthorized'}`),
    };
  return null;
}
