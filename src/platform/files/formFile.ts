import type { FormFile } from './formFile.types';

/** Puts a file of the phone into a form that is uploaded. */
export async function appendFileToFormData(
  form: FormData,
  field: string,
  file: FormFile,
): Promise<void> {
  // React Native reads the file itself, while it is sent.
  form.append(field, file as unknown as Blob);
}
