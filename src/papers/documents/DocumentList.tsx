import { useState } from 'react';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import { EmptyState } from '@/core/ui/EmptyState';
import { RowGroup } from '@/core/ui/RowGroup';
import type { TripDocument } from '@/records/tripDocument';

import { DocumentRow } from './DocumentRow';
import { documentTexts } from './documentTexts';
import { RenameRow } from './RenameRow';
import type { TripDocuments } from './useTripDocuments';

type Props = { folder: TripDocuments; onOpen: (document: TripDocument) => void };

export function DocumentList({ folder, onOpen }: Props) {
  const t = useTexts(documentTexts, commonTexts);
  const { documents, kept, isReadOnly } = folder;
  const [renamed, setRenamed] = useState<TripDocument['id'] | null>(null);
  if (!documents.length)
    return (
      <EmptyState
        icon="passport"
        title={t('trip_documents.empty')}
        text={t('trip_documents.empty_hint')}
      />
    );

  const askToDelete = ({ id, name }: TripDocument) =>
    dialog.ask({
      title: t('trip_documents.delete_confirm_title'),
      message: [name, t('trip_documents.delete_confirm_message')].filter(Boolean).join('\n'),
      buttons: [
        { text: t('common.cancel'), style: 'cancel' },
        {
          text: t('common.delete'),
          style: 'destructive',
          onPress: () => void folder.remove(id),
        },
      ],
    });
  return (
    <RowGroup>
      {documents.map((document) =>
        document.id === renamed ? (
          <RenameRow
            key={document.id}
            name={document.name}
            disabled={isReadOnly}
            onSave={(name) => folder.rename(document.id, name)}
            onEnd={() => setRenamed(null)}
          />
        ) : (
          <DocumentRow
            key={document.id}
            document={document}
            isKept={kept.has(document.id)}
            isReadOnly={isReadOnly}
            onOpen={() => onOpen(document)}
            onRename={() => {
              folder.forgetProblem();
              setRenamed(document.id);
            }}
            onDelete={() => askToDelete(document)}
          />
        ),
      )}
    </RowGroup>
  );
}
