import type { TripDocument, TripDocumentType } from '../../src/records/tripDocument';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { ledger } from './ledger';
import { typeOf } from './typeOf';

/** How long a new document is read. */
const READING_MS = 3000;
const LONGEST_DESCRIPTION = 80;

export interface NewDocument {
  name: string;
  filename: string;
  /** MIME type. */
  type: string;
  docType: TripDocumentType;
  clientKey: string;
  content: Buffer;
}

interface Row {
  id: number;
  trip_id: number;
  due: number;
  doc: string;
}

const COLUMNS = 'SELECT id, trip_id, due, doc FROM trip_documents';

export const tripDocumentsOf = stateOf(openTripDocuments);

/** The private papers of travellers' trips. Callers see to it that only their owner gets here. */
function openTripDocuments(backend: Backend) {
  const { database, now } = backend;
  tripTables.add('trip_documents');
  database.run(`CREATE TABLE IF NOT EXISTS trip_documents (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL, due INTEGER NOT NULL, doc TEXT NOT NULL,
    content TEXT NOT NULL)`);
  database.run('CREATE INDEX IF NOT EXISTS trip_documents_by_trip ON trip_documents (trip_id, id)');

  const store = (document: TripDocument) =>
    database.run(
      'UPDATE trip_documents SET doc = ? WHERE id = ?',
      JSON.stringify(document),
      document.id,
    );

  function content(id: TripDocument['id']): Buffer {
    const row = database.get<{ content: string }>(
      'SELECT content FROM trip_documents WHERE id = ?',
      id,
    );
    return Buffer.from(row?.content ?? '', 'base64');
  }

  /** What can be read of it: the words of a text, and else the file's name. */
  function textOf({ id, content_type, filename }: TripDocument): string {
    return content_type.startsWith('text/') ? content(id).toString('utf8') : filename;
  }

  /** The document as it is by now. */
  function read({ trip_id, due, doc }: Row): TripDocument {
    const document = JSON.parse(doc) as TripDocument;
    if (document.analysis_status !== 'pending' || now() < due) return document;
    const isDetected = document.doc_type === 'other';
    const text = textOf(document);
    const firstLine =
      text
        .split('\n')
        .find((line) => line.trim())
        ?.trim() ?? '';
    const done: TripDocument = {
      ...document,
      doc_type: isDetected ? typeOf(`${document.filename}\n${text}`) : document.doc_type,
      description: text === document.filename ? null : firstLine.slice(0, LONGEST_DESCRIPTION),
      analysis_status: 'completed',
    };
    store(done);
    if (isDetected && isCounted(done)) ledger.count(backend, trip_id, done);
    return done;
  }

  return {
    textOf,
    content,

    add(tripId: number, sent: NewDocument): TripDocument {
      const { name, filename, type, docType, clientKey, content } = sent;
      const document: TripDocument = {
        id: database.newId(),
        name,
        filename,
        doc_type: docType,
        byte_size: content.length,
        content_type: type,
        description: null,
        created_at: new Date(now()).toISOString(),
        analysis_status: 'pending',
        client_key: clientKey,
      };
      database.run(
        'INSERT INTO trip_documents VALUES (?, ?, ?, ?, ?)',
        document.id,
        tripId,
        now() + READING_MS,
        JSON.stringify(document),
        content.toString('base64'),
      );
      return document;
    },

    /** The newest first. */
    ofTrip: (tripId: number): TripDocument[] =>
      database.all<Row>(`${COLUMNS} WHERE trip_id = ? ORDER BY id DESC`, tripId).map(read),

    find(tripId: number, id: number): TripDocument | null {
      const row = database.get<Row>(`${COLUMNS} WHERE trip_id = ? AND id = ?`, tripId, id);
      return row ? read(row) : null;
    },

    rename(document: TripDocument, name: string): TripDocument {
      const renamed = { ...document, name };
      store(renamed);
      return renamed;
    },

    remove: (tripId: number, id: number) =>
      database.run('DELETE FROM trip_documents WHERE trip_id = ? AND id = ?', tripId, id),
  };
}

export const isCounted = ({ doc_type }: TripDocument): boolean =>
  doc_type === 'receipt' || doc_type === 'invoice';
