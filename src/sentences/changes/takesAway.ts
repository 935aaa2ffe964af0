import { languagesOf } from '../languages';
import { plainRequest } from '../plainRequest';

function says(request: string, ...names: string[]): boolean {
  const { text } = plainRequest(request);
  return languagesOf(text).some(({ list }) => names.some((name) => list(name).test(text)));
}

/** Whether a request is to take something away, whatever that is: "leave the Louvre out". */
export const takesAway = (request: string): boolean =>
  says(request, 'away', 'needless', 'calledOff');
