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
import { useDayMapPinControls } from './useDayMapPinControls';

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
  if (limitReached)
    return (
      <View style={styles.note}>
        <Banner icon="pin" text={t('map_pins.limit_reached', { max: MAX_PINS_PER_DAY })} />
      </View>
    );
  return (
    <NewPinForm
      onDone={(pin) => {
        onClose();
        if (at) void handlePinIconSelect({ at, ...pin });
      }}
    />
  );
}

const styles = StyleSheet.create({ note: { padding: space.xl, paddingTop: space.s } });
