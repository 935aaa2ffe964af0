import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import type { AgencyDeparture } from '@/records/departure';
import { withPlainDigits } from '@/wording/plainDigits';

import { JoinChildren } from './JoinChildren';
import { joinTexts } from './joinTexts';
import type { Joining } from './useJoining';

interface Props {
  departure: AgencyDeparture;
  joining: Joining;
  agency: string;
  accent?: string;
}

/** What the agency wants to know of who joins, and the button to do so. */
export function JoinForm({ departure, joining, agency, accent }: Props) {
  const t = useTexts(joinTexts);
  const [pass, setPass] = useState('');
  const [ages, setAges] = useState<number[]>([]);
  const { join_mode: mode, state, children } = departure;
  const isCode = mode === 'codes';
  const needsPass = state === 'joinable' && (isCode || mode === 'roster');
  return (
    <>
      {needsPass && (
        <Card style={{ gap: space.m }}>
          <Text weight="medium">
            {isCode
              ? t('agency_departure.code_needed')
              : t('agency_departure.roster_needed', { agency })}
          </Text>
          <TextField
            labelHidden
            label={t(
              isCode ? 'agency_departure.code_needed' : 'agency_departure.roster_placeholder',
            )}
            placeholder={t(
              isCode
                ? 'agency_departure.guest_code_placeholder'
                : 'agency_departure.roster_placeholder',
            )}
            hint={isCode ? t('agency_departure.code_needed_hint', { agency }) : undefined}
            value={pass}
            onChangeText={(text) => setPass(isCode ? withPlainDigits(text).toUpperCase() : text)}
            autoCapitalize={isCode ? 'characters' : 'none'}
            keyboardType={isCode ? 'default' : 'email-address'}
            autoCorrect={false}
          />
        </Card>
      )}
      {children && <JoinChildren rules={children} ages={ages} onChange={setAges} />}
      <Button
        wide
        fill={accent}
        title={t('agency_departure.join')}
        busy={joining.isBusy}
        disabled={needsPass && !pass.trim()}
        onPress={() => void joining.join(pass.trim(), ages)}
      />
    </>
  );
}
