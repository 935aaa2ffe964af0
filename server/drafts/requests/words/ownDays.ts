import { plainText } from '../../../planner/words/plainText';
import { asks, patternsOf } from './changeWords';
import { isTold } from './isTold';
import { readDays } from './daysMeant';
import { clocksSaid } from './hourAsked';
import { sightsMeant } from './sightsMeant';
import type { Task } from '../plan';
import { doings, partsOf, plainClause, type Request } from './readRequests';

interface Piece {
  text: string;
  hasDay: boolean;
  hasMore: boolean;
}

const meal = new RegExp(patternsOf('dinner', 'lunch'), 'u');

/** The verb of "move the castle to Monday" also holds for "and the tower to Tuesday". */
function withVerb(text: string, first: string): string {
  // "Dinner at 8 on Monday and at 9 on Tuesday"
  const mealSaid = meal.exec(plainText(first))?.[0];
  if (mealSaid && clocksSaid(plainText(text)).length && !meal.test(plainText(text)))
    return `${mealSaid} ${text}`;
  const [verb = ''] = /^\S+/.exec(first) ?? [];
  const isShared = !asks(plainText(text), ...doings) && asks(plainText(verb), ...doings);
  return isShared ? `${verb} ${text}` : text;
}

const isAsked = (text: string) => {
  const plain = plainText(text);
  if (isTold(plain)) return false;
  return (
    asks(plain, ...doings, 'food', 'lunch', 'dinner', 'begin', 'later', 'earlier', 'cleared') ||
    clocksSaid(plain).length > 0 ||
    !!sightsMeant(plain)
  );
};

/** "On Thursday there's a concert, so dinner at 8": the first part is a remark. */
function withoutTold(task: Task): Task {
  const parts = partsOf(task.text);
  const told = parts.filter(
    // "Dinner with my mother and my father at 8"
    (part) => isTold(plainClause(part)) && !clocksSaid(plainClause(part)).length,
  );
  if (!told.length || !parts.some(isAsked)) return task;
  const text = told.reduce((rest, part) => rest.replace(part, ' '), task.text).trim();
  const remark = [task.remark, ...told].filter(Boolean).join(' ');
  // "The kids are done, cut it": what "it" is, only the whole may tell.
  if (asks(plainClause(text), 'remove')) return task;
  return { ...task, text, plain: plainClause(text), remark };
}

/** "Lunch at 1 on Monday and dinner at 8 on Tuesday" are two requests: each has a day of its own. */
export function withOwnDays(given: Task): Request[] {
  const task = withoutTold(given);
  const { text, remark, goesOn, at } = task;
  const parts = partsOf(text);
  if (parts.length < 2) return [task];
  const pieces: Piece[] = [];
  let from = 0;
  let end = 0;
  for (const part of parts) {
    from = text.indexOf(part, end);
    const read = readDays({ ...task, text: part, plain: plainClause(part) });
    if ('refused' in read) return [task];
    const piece = { text: part, hasDay: !!read.named, hasMore: read.saysMore };
    const before = pieces.at(-1);
    if (before && !(before.hasDay && before.hasMore && piece.hasDay && piece.hasMore)) {
      before.text += text.slice(end, from) + part;
      before.hasDay ||= piece.hasDay;
      before.hasMore ||= piece.hasMore;
    } else pieces.push(piece);
    end = from + part.length;
  }
  // "On Thursday my sister arrives, so make Friday calmer"
  const asked = pieces.filter((piece) => isAsked(piece.text));
  const told = pieces.filter((piece) => !asked.includes(piece)).map((piece) => piece.text);
  if (pieces.length < 2 || !asked.length) return [task];
  const said = [remark, ...told].filter(Boolean).join(' ');
  return asked.map((piece, index) => {
    const own = index > 0 ? withVerb(piece.text, asked[0]!.text) : piece.text;
    return {
      text: own.trim(),
      plain: plainClause(own),
      at,
      goesOn: index > 0 || goesOn,
      ...(index === 0 && said && { remark: said }),
    };
  });
}
