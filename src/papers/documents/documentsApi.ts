/*
 * Makes the requests for a trip's private documents: list, upload, rename, delete and download.
 * They share one path for a traveller and a trip, except that a paper with its own file_url is
 * fetched from there. Answers without the expected content become an empty list, an empty object
 * or null, so callers need not handle a missing body, while a download with a status other than
 * 200 fails.
 */
import { ApiError } from '@/core/client/apiError';
import { apiFetchJSON, apiSend, getMobileHeaders } from '@/core/client/apiFetch';
import { getApiUrl } from '@/core/client/env';
import { apiPath } from '@/core/client/path';
import { requested } from '@/core/client/failure';
import { fileAsked, postOnce } from '@/core/client/onePress';
import { repeatable } from '@/core/client/repeatable';
import { files } from '@/platform/files/files';
import { appendFileToFormData } from '@/platform/files/formFile';
import type { FormFile } from '@/platform/files/formFile.types';
import type { TripDocument, TripDocumentType } from '@/records/tripDocument';

const UPLOAD_TIMEOUT_MS = 120_000;

/** Whose documents: the traveller, and their trip. */
export interface DocumentsOf {
  userId: number;
  tripId: number;
}

/** Those of a booking say where their file is. */
export type Paper = TripDocument & { file_url?: string };

interface UploadAnswer {
  document?: TripDocument | null;
  /** A receipt or an invoice becomes one. */
  expense?: object | null;
  expense_duplicate?: boolean;
}

/**
 * No ending yet: callers add .json, an id or /download. Traveller 1 and trip 5 give
 * /users/1/user_trip_preferences/5/trip_documents.
 */
const pathOf = ({ userId, tripId }: DocumentsOf) =>
  apiPath`/users/${userId}/user_trip_preferences/${tripId}/trip_documents`;

export const documentsApi = {
  async list(of: DocumentsOf): Promise<TripDocument[]> {
    const answer = await apiFetchJSON<{ documents?: TripDocument[] } | null>(`${pathOf(of)}.json`);
    return answer?.documents ?? [];
  },

  async upload(of: DocumentsOf, file: FormFile, type: TripDocumentType): Promise<UploadAnswer> {
    const body = new FormData();
    body.append('doc_type', type);
    await appendFileToFormData(body, 'file', file);
    const content = [type, await fileAsked(file.uri)];
    const path = `${pathOf(of)}.json`;
    return (await postOnce<UploadAnswer | null>(path, body, content, UPLOAD_TIMEOUT_MS)) ?? {};
  },

  async rename(
    of: DocumentsOf,
    id: TripDocument['id'],
    name: string,
  ): Promise<TripDocument | null> {
    const answer = await apiFetchJSON<{ document?: TripDocument } | null>(
      `${pathOf(of)}${apiPath`/${id}.json`}`,
      repeatable('PATCH', { name }),
    );
    return answer?.document ?? null;
  },

  remove: (of: DocumentsOf, id: TripDocument['id']): Promise<void> =>
    apiSend(`${pathOf(of)}${apiPath`/${id}.json`}`, { method: 'DELETE' }),

  /** Fails unless the whole file has arrived. */
  async download(of: DocumentsOf, { id, file_url }: Paper, to: string): Promise<void> {
    const url = file_url ?? getApiUrl(`${pathOf(of)}${apiPath`/${id}/download`}`);
    // A download sends no body, so the Content-Type header is taken out. The headers are made for
    // the very url that is fetched, which may be a booking's own.
    const { 'Content-Type': _, ...headers } = await getMobileHeaders({}, url);
    const answer = await requested(files.download({ url, to, headers }).done);
    // No answer counts as status 0, so it fails just as a 404 does, and the error's status tells
    // the two apart.
    const status = answer?.status ?? 0;
    if (status !== 200) throw new ApiError(`Download failed with status ${status}`, status);
  },
};
