import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Row } from '@/core/ui/Row';
import { RowGroup } from '@/core/ui/RowGroup';

import { InviteAgencySheet } from './InviteAgencySheet';
import { inviteTexts } from './inviteTexts';

export function InviteAgencyRow() {
  const t = useTexts(inviteTexts);
  const [isOpen, setOpen] = useState(false);
  return (
    <RowGroup>
      <Row
        icon="building"
        title={t('agency_invite.row_title')}
        text={t('agency_invite.row_sub')}
        opens
        onPress={() => setOpen(true)}
      />
      <InviteAgencySheet visible={isOpen} onClose={() => setOpen(false)} />
    </RowGroup>
  );
}
