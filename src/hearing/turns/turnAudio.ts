import { folder } from '@/core/tools/folder';
import { files } from '@/platform/files/files';

const remove = (file: string) => files.remove(file).catch(() => undefined);

export const deleteFiles = (paths: readonly string[]) => Promise.all(paths.map(remove));

/** The recordings of one turn, for finding out afterwards which language was spoken. */
export interface TurnAudio {
  /** Once they were taken, what still arrives is deleted. */
  add(file: string): void;
  /** Keeps a copy of a clip that will be deleted once it was heard. */
  copy(clip: string): Promise<void>;
  /** Hands the recordings over; whoever takes them deletes them. */
  take(): string[];
}

export function keepTurnAudio(): TurnAudio {
  let kept: string[] | null = [];
  const audio: TurnAudio = {
    add: (file) => void (kept ? kept.push(file) : remove(file)),
    async copy(clip) {
      if (!kept) return;
      try {
        const to = `${folder('cache')}/turnchunk-${Date.now()}-${kept.length}.wav`;
        await files.write(to, await files.readBytes(clip));
        audio.add(to);
      } catch (error) {
        console.warn('[STT] could not keep the chunk for the language check:', error);
      }
    },
    take() {
      const taken = kept ?? [];
      kept = null;
      return taken;
    },
  };
  return audio;
}
