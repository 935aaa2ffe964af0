import { backendUrl } from '../app/backendUrl';

/** The local backend's page stands in for every provider's. It answers "code=…" or "error=…". */
const STAND_IN = `${backendUrl}/dev/sign-in`;

/** Over everything, yet inside the topmost sheet: that one keeps the focus to itself. */
function show(page: string): HTMLIFrameElement {
  const frame = document.createElement('iframe');
  frame.title = 'Sign-in provider';
  frame.srcdoc = page;
  frame.style.cssText =
    'position:fixed;inset:0;width:100%;height:100%;border:0;z-index:1000;pointer-events:auto';
  const sheets = document.querySelectorAll('[aria-modal="true"]');
  (sheets.item(sheets.length - 1) ?? document.body).append(frame);
  frame.focus();
  return frame;
}

function answerOf(frame: HTMLIFrameElement): Promise<string | null> {
  return new Promise((resolve) => {
    const listen = ({ source, data }: MessageEvent<string | null>) => {
      if (source !== frame.contentWindow) return;
      removeEventListener('message', listen);
      resolve(data);
    };
    addEventListener('message', listen);
  });
}

export async function authorize(address: string, redirect: string): Promise<string | null> {
  const page = await fetch(STAND_IN);
  if (!page.ok) throw new Error('Only the local backend can stand in for a sign-in provider');
  const frame = show(await page.text());
  const answer = await answerOf(frame);
  frame.remove();
  const state = new URL(address).searchParams.get('state') ?? '';
  return answer && `${redirect}?${answer}&state=${encodeURIComponent(state)}`;
}
