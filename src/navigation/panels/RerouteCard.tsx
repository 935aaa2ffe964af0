import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { clock } from '@/platform/clock/clock';

import type { Reroute } from '../engine/navigationEngine';
import { guidanceTexts } from './guidanceTexts';
import { panelLook } from './panelLook';
import { PanelText } from './PanelText';
import { arrivalClock, etaChangeLabel } from './times';

const REROUTE_CARD_MS = 8000;

type Props = {
  reroute: Reroute;
  /** Of the destination. Undefined until it is known. */
  timezone: string | null | undefined;
};

/** The other way that has been found, for as long as that is news. */
export function useNewWay(reroute: Reroute | null): Reroute | null {
  const [known, setKnown] = useState(() =>
    reroute && clock.now() >= reroute.at + REROUTE_CARD_MS ? reroute : null,
  );
  useEffect(() => {
    if (!reroute) return;
    return clock.after(reroute.at + REROUTE_CARD_MS - clock.now(), () => setKnown(reroute));
  }, [reroute]);
  return reroute === known ? null : reroute;
}

/** Says which way it is now. */
export function RerouteCard({ reroute, timezone }: Props) {
  const { at, viaStreet, etaSeconds, etaDeltaSeconds, isOffline } = reroute;
  const t = useTexts(guidanceTexts);
  const locale = useLocale();
  const arrival =
    timezone !== undefined &&
    t('navigation.reroute_arrive', { time: arrivalClock(etaSeconds, timezone, at) });
  const change = etaChangeLabel(locale, etaDeltaSeconds);
  return (
    <View accessible aria-live="polite" style={styles.card}>
      <View style={styles.mark}>
        <Icon name="check" size={20} tint={panelLook.text} strokeWidth={3} />
      </View>
      <View style={styles.words}>
        <PanelText weight="bold" numberOfLines={2}>
          {viaStreet
            ? t('navigation.reroute_via', { street: viaStreet })
            : t('navigation.reroute_new_route')}
        </PanelText>
        <PanelText quiet size="small" numberOfLines={2}>
          {isOffline
            ? t('navigation.reroute_found_offline')
            : [arrival, change].filter(Boolean).join(' · ')}
        </PanelText>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    marginTop: space.s,
    marginHorizontal: space.m,
    padding: space.m,
    borderRadius: radius.m,
    backgroundColor: panelLook.ground,
    pointerEvents: 'none',
  },
  mark: {
    padding: 6,
    borderRadius: radius.round,
    backgroundColor: panelLook.green,
  },
  words: { flex: 1 },
});
