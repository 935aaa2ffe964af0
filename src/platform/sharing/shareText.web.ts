export async function shareText(text: string, title: string): Promise<boolean> {
  if (!navigator.share) return false;
  await navigator.share({ text, title });
  return true;
}
