// Tests: the traveller chooses what they were told to.
import type { FilePicker, PickedFile } from './filePicker.types';

let next: PickedFile | null = null;

export const setPickedFile = (file: PickedFile | null): void => void (next = file);

export const filePicker = {
  chooseFile: async () => next,
  choosePhoto: async () => next,
  choosePhotos: async () => (next ? [next] : []),
} satisfies FilePicker;
