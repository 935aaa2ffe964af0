import { Hono } from 'hono';
import {
  ACCEPTED_FILE_TYPES,
  MAX_FILE_SIZE,
  type TripDocument,
  type TripDocumentType,
} from '../../src/records/tripDocument';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, readable, textField } from '../core/caller';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { ownTrip } from '../trips/tripAccess';
import { ledger } from './ledger';
import { isCounted, type NewDocument, tripDocumentsOf } from './tripDocuments';

export const tripDocumentRoutes = new Hono<ServerEnv>();

const DOCUMENTS = '/users/:userId/user_trip_preferences/:preferenceId/trip_documents';
const LONGEST_NAME = 255;

const documents = (call: Call) => tripDocumentsOf(call.get('backend'));

function ownDocument(call: Call): TripDocument {
  const document = documents(call).find(ownTrip(call).id, idParam(call, 'documentId'));
  if (!document) throw notFound('Document');
  return document;
}

/** What is uploaded, when it is a file that travellers may keep. */
export async function sentDocument(call: Call): Promise<NewDocument> {
  const form = await call.req.parseBody();
  const { file } = form;
  if (!(file instanceof File)) throw new Refusal(422, 'upload_failed');
  if (file.size > MAX_FILE_SIZE) throw new Refusal(413, 'file_too_large');
  const type = file.type.split(';')[0];
  const filename = readable(file.name);
  if (!ACCEPTED_FILE_TYPES.some((one) => one === type)) throw new Refusal(422, 'type_not_allowed');
  return {
    name: (textField(form, 'name') || filename.replace(/\.\w{1,5}$/, '')).slice(0, LONGEST_NAME),
    filename,
    type,
    clientKey: textField(form, 'client_key'),
    docType: (textField(form, 'doc_type') || 'other') as TripDocumentType,
    content: Buffer.from(await file.arrayBuffer()),
  };
}

tripDocumentRoutes.get(DOCUMENTS, (call) =>
  call.json({ documents: documents(call).ofTrip(ownTrip(call).id) }),
);

tripDocumentRoutes.post(DOCUMENTS, once, async (call) => {
  const trip = ownTrip(call);
  const document = documents(call).add(trip.id, await sentDocument(call));
  const counted = isCounted(document)
    ? ledger.count(call.get('backend'), trip.id, document)
    : { expense: null };
  return call.json({ document, ...counted }, 201);
});

tripDocumentRoutes.patch(`${DOCUMENTS}/:documentId`, async (call) => {
  const document = ownDocument(call);
  const name = textField(await jsonBody(call), 'name')
    .trim()
    .slice(0, LONGEST_NAME);
  if (!name) throw new Refusal(422, 'A document needs a name');
  return call.json({ document: documents(call).rename(document, name) });
});

tripDocumentRoutes.delete(`${DOCUMENTS}/:documentId`, (call) => {
  documents(call).remove(ownTrip(call).id, Number(ownDocument(call).id));
  return call.body(null, 204);
});

tripDocumentRoutes.get(`${DOCUMENTS}/:documentId/download`, (call) => {
  const document = ownDocument(call);
  return call.body(new Uint8Array(documents(call).content(document.id)), 200, {
    'Content-Type': document.content_type,
    'Content-Disposition': `attachment; filename*=UTF-8''${encodeURIComponent(document.filename)}`,
    'X-Content-Type-Options': 'nosniff',
    'Cache-Control': 'no-store',
  });
});
