import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { mapControlTexts } from './mapControlTexts';
import { PanelButton } from './PanelButton';
import { type GuidedMode, TRAVEL_MODE_META, TRAVEL_MODES } from './travelModes';

interface Props {
  mode: GuidedMode;
  onChange: (mode: GuidedMode) => void;
}

export function TravelModeButton({ mode, onChange }: Props) {
  const t = useTexts(mapControlTexts);
  const [isOpen, setOpen] = useState(false);
  const { icon, labelKey } = TRAVEL_MODE_META[mode];
  const title = t('navigation.travel_mode');
  return (
    <>
      <PanelButton icon={icon} label={`${title}: ${t(labelKey)}`} onPress={() => setOpen(true)} />
      <BottomSheet visible={isOpen} title={title} onClose={() => setOpen(false)}>
        <RowGroup>
          {TRAVEL_MODES.map((one) => (
            <Row
              key={one}
              role="radio"
              icon={TRAVEL_MODE_META[one].icon}
              title={t(TRAVEL_MODE_META[one].labelKey)}
              checked={one === mode}
              onPress={() => {
                setOpen(false);
                if (one !== mode) onChange(one);
              }}
            />
          ))}
        </RowGroup>
      </BottomSheet>
    </>
  );
}
