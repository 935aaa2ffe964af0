import { failureOf } from '@/core/client/failure';
import { createStateStore } from '@/core/tools/createStateStore';
import type { PaintingStatus, StyledImageQuota } from '@/records/styledMap';

interface Painting {
  style: string;
  status: PaintingStatus;
}

const isBeingPainted = ({ status }: Pick<Painting, 'status'>): boolean =>
  status === 'pending' || status === 'processing';

interface StudioState<Image> {
  images: readonly Image[];
  quota: StyledImageQuota | null;
  /** Styles that the backend has unlocked by name. */
  unlocked: readonly string[] | null;
  /** Whether the backend has said yet what there is. */
  heard: boolean;
  /** Why the last list didn't come. */
  failure: unknown;
  isLoading: boolean;
  /** Asked for, and not yet seen in a list. */
  asked: Readonly<Record<string, 'sending' | 'accepted'>>;
}

interface StudioList<Image> {
  images: Image[];
  quota?: StyledImageQuota | null;
  unlocked?: string[] | null;
}

export type PaintOutcome =
  | { outcome: 'accepted' }
  /** This style is being painted already; nothing was sent. */
  | { outcome: 'ignored' }
  /** Nothing is left of this month. */
  | { outcome: 'quota'; limit: number | null }
  /** The account may not have this style. */
  | { outcome: 'tier'; error: unknown }
  | { outcome: 'failed'; error: unknown };

/** Says by its words what it refuses; some refusals carry a mark as well. */
function outcomeOf(error: unknown, limit: number | null): PaintOutcome {
  const { status, message, data } = failureOf(error);
  if (status === 429 || /quota|limit/.test(message ?? '')) return { outcome: 'quota', limit };
  if (data.requires_upgrade || message?.includes('requires')) {
    return { outcome: 'tier', error };
  }
  return { outcome: 'failed', error };
}

type Known<Image> = Pick<StudioState<Image>, 'asked' | 'images'>;

export const isBusyIn = ({ asked, images }: Known<Painting>, style: string): boolean =>
  style in asked || images.some((one) => one.style === style && isBeingPainted(one));

export const isAnyBusy = ({ asked, images }: Known<Painting>): boolean =>
  Object.keys(asked).length > 0 || images.some(isBeingPainted);

interface Calls<Image, Wish> {
  list: () => Promise<StudioList<Image>>;
  paint: (style: string, wish: Wish) => Promise<unknown>;
}

/** Has pictures painted and follows them until they are done. Every screen that shows them shares it. */
export function createStudio<Image extends Painting, Wish>(calls: Calls<Image, Wish>) {
  const store = createStateStore<StudioState<Image>>(
    {
      images: [],
      quota: null,
      unlocked: null,
      asked: {},
      heard: false,
      failure: null,
      isLoading: false,
    },
    { name: 'studio' },
  );
  let lastAsked = 0;
  let lastShown = 0;

  function setAsked(style: string, step?: 'sending' | 'accepted'): void {
    const { [style]: _before, ...others } = store.getState().asked;
    store.setState({ asked: step ? { ...others, [style]: step } : others });
  }

  /** Answers whether it has an answer. A slow one never replaces a newer one. */
  async function load(): Promise<boolean> {
    const number = ++lastAsked;
    const accepted = Object.entries(store.getState().asked).filter(([, at]) => at === 'accepted');
    store.setState({ isLoading: true });
    try {
      const { images, quota, unlocked } = await calls.list();
      if (number < lastShown) return true;
      lastShown = number;
      const { asked, ...before } = store.getState();
      const seen = accepted.map(([style]) => style);
      store.setState({
        images,
        quota: quota ?? before.quota,
        unlocked: unlocked ?? before.unlocked,
        heard: true,
        failure: null,
        asked: Object.fromEntries(Object.entries(asked).filter(([style]) => !seen.includes(style))),
      });
      return true;
    } catch (error) {
      console.warn('[studio] no list:', error);
      store.setState({ failure: error });
      return false;
    } finally {
      if (number === lastAsked) store.setState({ isLoading: false });
    }
  }

  /** A lost answer may have been a yes: the list is read again before the traveller can try anew. */
  async function paint(style: string, wish: Wish): Promise<PaintOutcome> {
    if (isBusyIn(store.getState(), style)) return { outcome: 'ignored' };
    const { quota } = store.getState();
    const limit = quota?.monthly_limit ?? null;
    if (quota?.quota_exceeded) return { outcome: 'quota', limit };
    setAsked(style, 'sending');
    try {
      await calls.paint(style, wish);
    } catch (error) {
      console.warn('[studio] not painted:', error);
      await load();
      setAsked(style);
      const isTaken = failureOf(error).status === null && isBusyIn(store.getState(), style);
      if (isTaken) return { outcome: 'accepted' };
      return outcomeOf(error, store.getState().quota?.monthly_limit ?? limit);
    }
    await load();
    setAsked(style, 'accepted');
    return { outcome: 'accepted' };
  }

  return {
    store,
    load,
    paint,
    /** Takes images that another answer brought. */
    show(images: Image[]): void {
      lastShown = ++lastAsked;
      store.setState({ images });
    },
  };
}

export type Studio<Image extends Painting, Wish> = ReturnType<typeof createStudio<Image, Wish>>;
