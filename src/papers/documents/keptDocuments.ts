import { folder } from '@/core/tools/folder';
import { stillWanted } from '@/core/tools/leaving';
import { seriesByKey } from '@/core/tools/series';
import { storedFamily } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import type { TripDocument } from '@/records/tripDocument';

type Id = TripDocument['id'];

interface KnownDocument {
  /** Missing until the file is on the phone. */
  uri?: string;
  doc: TripDocument;
  savedAt?: string;
}
/** These come with the record of their trip, and in no list of its papers. */
const OF_BOOKING = 'booking-';
export const bookingPaperId = (id: number): string => `${OF_BOOKING}${id}`;
const isOfBooking = (id: Id): boolean => String(id).startsWith(OF_BOOKING);

type Index = Record<string, KnownDocument>;

const stored = storedFamily<Index>({
  key: 'trip_documents_local_v1_',
  read(value) {
    const entries = Object.entries((value ?? {}) as Index);
    return Object.fromEntries(entries.filter(([, entry]) => entry?.doc));
  },
});

/** One chain a trip: what stands in its index and what lies in its folder change together. */
const inTurn = seriesByKey();

/** Trips and documents that were deleted. A download may still be on its way to them. */
const gone = new Set<string>();
const isGone = (tripId: number, id: Id) => gone.has(`${tripId}`) || gone.has(`${tripId}/${id}`);

const folderOf = (tripId: number) => `${folder('documents/trip-documents')}/${tripId}`;
const indexOf = async (tripId: number): Promise<Index> => (await stored.get(String(tripId))) ?? {};
const exists = async (uri?: string) =>
  !!uri && ((await files.info(uri).catch(() => null))?.exists ?? false);

function localFileName({ id, filename, name }: TripDocument): string {
  const safe = (filename || name || `document-${id}`).replace(/[^A-Za-z0-9._-]/g, '_');
  // A name may be longer than the phone's files can have. Its end says what it is.
  return `${String(id).replace(/[^A-Za-z0-9_-]/g, '_')}-${safe.slice(-150)}`;
}

/** An app that was closed halfway leaves files that nothing tells of. */
async function sweep(tripId: number, index: Index): Promise<void> {
  const known = new Set(Object.values(index).map(({ uri }) => uri?.split('/').at(-1)));
  const found = await files.list(folderOf(tripId)).catch(() => []);
  await Promise.allSettled(
    found
      .filter((name) => !known.has(name))
      .map((name) => files.remove(`${folderOf(tripId)}/${name}`)),
  );
}

/** The papers of each trip as the phone last heard of them, and its copies of them. */
export const keptDocuments = {
  /** Null where there is none, or its file is gone. */
  async uri(tripId: number, id: Id): Promise<string | null> {
    const { uri } = (await indexOf(tripId))[String(id)] ?? {};
    return uri && (await exists(uri)) ? uri : null;
  },

  /** Those among the documents that can be read without a network. */
  async ids(tripId: number, documents: readonly TripDocument[]): Promise<Id[]> {
    const index = await indexOf(tripId);
    const isKept = await Promise.all(documents.map(({ id }) => exists(index[String(id)]?.uri)));
    return documents.filter((_, i) => isKept[i]).map(({ id }) => id);
  },

  /** Trips with papers that can be read without a network. */
  async trips(): Promise<number[]> {
    const names = await stored.names();
    const indexes = await Promise.all(names.map((name) => stored.get(name)));
    const hasCopy = (index: Index | null) => Object.values(index ?? {}).some(({ uri }) => uri);
    return names.filter((_, i) => hasCopy(indexes[i])).map(Number);
  },

  /** All that the backend has listed, the newest first. Null where it was never asked. */
  async list(tripId: number): Promise<TripDocument[] | null> {
    const index = await stored.get(String(tripId));
    return (
      index &&
      Object.values(index)
        .map(({ doc }) => doc)
        .filter(({ id }) => !isOfBooking(id))
        .sort((a, b) => (a.created_at < b.created_at ? 1 : -1))
    );
  },

  /**
   * Takes a file over as the document's copy. `isWanted` was asked for before the file was made: the
   * papers of an account that has left meanwhile don't stay.
   */
  keep: (
    tripId: number,
    doc: TripDocument,
    file: string,
    isWanted = stillWanted(),
  ): Promise<string> =>
    inTurn(String(tripId), async () => {
      const index = await indexOf(tripId);
      const uri = `${folderOf(tripId)}/${localFileName(doc)}`;
      try {
        if (!isWanted() || isGone(tripId, doc.id)) throw new Error('Nobody wants it any more');
        await files.makeDirectory(folderOf(tripId));
        await files.move(file, uri);
        const savedAt = new Date(clock.now()).toISOString();
        await stored.set(String(tripId), { ...index, [String(doc.id)]: { uri, doc, savedAt } });
        if (!isWanted()) throw new Error('Nobody wants it any more');
      } catch (error) {
        await Promise.allSettled([files.remove(file), files.remove(uri)]);
        throw error;
      }
      return uri;
    }),

  /** What the backend has said of a document. */
  update: (tripId: number, doc: TripDocument): Promise<void> =>
    inTurn(String(tripId), async () => {
      const index = await indexOf(tripId);
      const entry = index[String(doc.id)];
      if (entry)
        await stored.set(String(tripId), { ...index, [String(doc.id)]: { ...entry, doc } });
    }),

  remove: (tripId: number, id: Id): Promise<void> =>
    inTurn(String(tripId), async () => {
      gone.add(`${tripId}/${id}`);
      const { [String(id)]: entry, ...rest } = await indexOf(tripId);
      if (!entry) return;
      await stored.set(String(tripId), rest);
      if (entry.uri) await files.remove(entry.uri);
    }),

  /** Copies of documents that the backend has no more go. Nothing does when the list is outdated. */
  sync: (
    tripId: number,
    documents: readonly TripDocument[],
    isCurrent: () => boolean,
  ): Promise<void> =>
    inTurn(String(tripId), async () => {
      if (!isCurrent()) return;
      const before = await indexOf(tripId);
      const index: Index = {
        ...Object.fromEntries(Object.entries(before).filter(([id]) => isOfBooking(id))),
        ...Object.fromEntries(documents.map((doc) => [doc.id, { ...before[String(doc.id)], doc }])),
      };
      await stored.set(String(tripId), index);
      await sweep(tripId, index);
    }),

  /** With the trip. */
  forget: (tripId: number): Promise<void> =>
    inTurn(String(tripId), async () => {
      gone.add(`${tripId}`);
      await stored.remove(String(tripId));
      await files.remove(folderOf(tripId));
    }),
};
