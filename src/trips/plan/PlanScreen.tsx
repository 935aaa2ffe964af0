import { useState } from 'react';
import { View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Button } from '@/core/ui/Button';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { Screen } from '@/core/ui/Screen';
import { Text } from '@/core/ui/Text';
import { TextField } from '@/core/ui/TextField';
import { useTexts } from '@/core/texts/useTexts';

import { planTexts } from './texts';
import { usePlanning } from './usePlanning';

export function PlanScreen() {
  const t = useTexts(planTexts);
  const planning = usePlanning();
  const [request, setRequest] = useState('');
  return (
    <Screen scroll>
      <View style={{ gap: space.l, paddingVertical: space.xl }}>
        <Text heading size="hero" weight="bold">
          {t('plan.title')}
        </Text>
        <TextField
          label={t('plan.request')}
          placeholder={t('plan.example')}
          value={request}
          onChangeText={setRequest}
          multiline
        />
        {planning.error && <ErrorNotice text={planning.error} />}
        <Button
          kind="primary"
          wide
          icon="sparkles"
          title={t('plan.submit')}
          busy={planning.busy}
          onPress={() => planning.submit(request)}
        />
      </View>
    </Screen>
  );
}
