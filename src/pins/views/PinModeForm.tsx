/*
 * Answers a press on the day map with one of three views: a sign-in prompt when pins can't be
 * added, a banner when the limit is reached, or the form for a new pin. The same hook supplies
 * both checks and the function that saves, so the checks follow its state. A save adds the pressed
 * position to what the form hands over, and tells the form by its boolean result whether it
 * worked.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { SignInPrompt } from '@/account/signIn/SignInPrompt';
import { signInReasonTexts } from '@/core/session/signInReasonTexts';
import { canSignInToLiftLimits } from '@/core/session/tiers';
import { useAuth } from '@/core/session/useAuth';
import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { space } from '@/core/ui/scale';
import { MAX_PINS_PER_DAY } from '@/records/pin';
import type { DayCardPage } from '@/trips/cardPage.types';
import type { Position } from '@/trips/facts/position';

import { NewPinForm } from './NewPinForm';
import { pinViewTexts } from './pinViewTexts';
import { type NewPin, useDayMapPinControls } from './useDayMapPinControls';

interface Props {
  page: DayCardPage;
  placing: { at: Position | null };
  onClose: () => void;
}

/** A pin at the pressed place, or why there can't be one. */
export function PinModeForm({ page, placing: { at }, onClose }: Props) {
  const t = useTexts(pinViewTexts, signInReasonTexts);
  const { user } = useAuth();
  const { canAddPins, limitReached, handlePinIconSelect } = useDayMapPinControls(page);
  const [isSaving, setSaving] = useState(false);
  const isShown = useRef(false);
  useEffect(() => {
    // Set here and not just as a starting value, because React may run the cleanup and then the
    // effect again on the same component, as Strict Mode does. The ref would then stay false and a
    // good save would not close the sheet.
    isShown.current = true;
    return () => void (isShown.current = false);
  }, []);

  async function save(pin: Omit<NewPin, 'at'>): Promise<boolean> {
    // Without a position nothing is sent, and the form hears false as for a save that failed.
    if (!at) return false;
    setSaving(true);
    const isSaved = await handlePinIconSelect({ at, ...pin });
    setSaving(false);
    // Swiped away meanwhile, it may have made room for another sheet.
    if (isSaved && isShown.current) onClose();
    return isSaved;
  }

  if (!canAddPins)
    return (
      <View style={styles.note}>
        <SignInPrompt
          text={t(
            canSignInToLiftLimits(user) ? 'signInReason.account_required' : 'map_pins.needs_plan',
          )}
        />
      </View>
    );
  // The pin being saved may be the one that reaches the limit. Until the save is over the busy
  // form stays, so the banner doesn't take its place halfway.
  if (limitReached && !isSaving)
    return (
      <View style={styles.note}>
        <Banner icon="pin" text={t('map_pins.limit_reached', { max: MAX_PINS_PER_DAY })} />
      </View>
    );
  return <NewPinForm busy={isSaving} onSave={save} />;
}

const styles = StyleSheet.create({ note: { padding: space.xl, paddingTop: space.s } });
