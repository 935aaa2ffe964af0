import { modelManager } from '@/assistant/modelManager';
import { describeMenuItem, verifyMenuName } from '@/assistant/words/menuItems';
import { withNamedAllergens } from '@/assistant/words/namedAllergens';
import { baseOf, getLanguageByCode } from '@/core/languages/languageCatalog';
import type { PictureTranslationResult, TranslatedTextBlock } from '../../kept/pictureResult.types';
import { translationHistoryService } from '../../kept/translationHistoryService';
import { looksLikeAssistantReply } from '../layout/photoContent';
import { joinTranslations } from './joinTranslations';
import { pictureState } from './pictureState';

type Result = PictureTranslationResult;

/** Only the larger model can judge itself. What it says in English is right as a rule. */
export function verifiesMenuNames(source: string | undefined, target: string): boolean {
  if (!source || source === 'auto' || !getLanguageByCode(source)) return false;
  const [from, to] = [source, target].map((code) => baseOf(code.toLowerCase()));
  return modelManager.isNuviActive() && to !== 'en' && to !== from;
}

function withRow(result: Result, row: number, change: Partial<TranslatedTextBlock>): Result {
  const textBlocks = result.textBlocks.map((block, i) =>
    i === row ? { ...block, ...change } : block,
  );
  return { ...result, textBlocks };
}

/** Also in the text as a whole, where what stands below the rows stays. */
export function withRowName(result: Result, row: number, translatedText: string): Result {
  const renamed = withRow(result, row, { translatedText });
  const rows = joinTranslations(result.textBlocks, result.layout);
  if (!result.translatedText.startsWith(rows)) return renamed;
  const below = result.translatedText.slice(rows.length);
  return {
    ...renamed,
    translatedText: joinTranslations(renamed.textBlocks, result.layout) + below,
  };
}

/** The assistant knows nothing of a dish that it couldn't translate. */
const isKnownDish = ({ allergenCheck, originalText, translatedText }: TranslatedTextBlock) =>
  !!allergenCheck && !!translatedText.trim() && translatedText !== originalText;

let running: AbortController | null = null;

/** What is known by then stays. */
export function stopMenuDetails(): void {
  if (!running) return;
  running.abort();
  running = null;
  pictureState.setState({ menuDetailsPending: false });
}

/** Tells of each dish what it is and what is in it, while the traveller already reads the menu. */
export async function fillMenuDetails(result: Result): Promise<void> {
  const { sourceLanguage: source, targetLanguage: target } = result;
  const rows = result.textBlocks.flatMap((block, i) => (isKnownDish(block) ? [i] : []));
  if (!rows.length) return;
  stopMenuDetails();
  const mine = (running = new AbortController());
  const { signal } = mine;
  const isCurrent = () => !signal.aborted && pictureState.state.result?.id === result.id;
  let latest = result;
  const show = (next: Result) => {
    latest = next;
    const history = pictureState.state.history.map((one) => (one.id === next.id ? next : one));
    pictureState.setState({ result: next, history });
  };

  async function checkName(row: number): Promise<void> {
    const { originalText, translatedText } = latest.textBlocks[row];
    const name = await verifyMenuName(originalText, translatedText, source, target, { signal });
    if (name && isCurrent() && !looksLikeAssistantReply(name)) show(withRowName(latest, row, name));
  }
  async function describe(row: number): Promise<void> {
    const { originalText, translatedText, uncertain, unrated, allergens } = latest.textBlocks[row];
    const details = await describeMenuItem(originalText, translatedText, target, { signal });
    const { description, ingredients = [], allergens: found = [], allergenCheck } = details;
    const isEmpty = !description && !ingredients.length && !found.length;
    if (!isCurrent() || (isEmpty && allergenCheck === 'unchecked')) return;
    const printed = (allergens ?? []).map(({ name }) => name);
    const texts = [originalText, translatedText, ...ingredients, ...printed];
    show(
      withRow(latest, row, {
        ...details,
        allergens: withNamedAllergens(found, texts, target),
        // What was hard to read may be another dish.
        allergenCheck: uncertain || unrated ? 'unchecked' : allergenCheck,
      }),
    );
  }

  const warn = (error: unknown) =>
    signal.aborted || console.warn('[PictureTranslate] A dish lacks details:', error);
  const isChecking = verifiesMenuNames(source, target);
  pictureState.setState({ menuDetailsPending: true });
  for (const row of rows) {
    if (isChecking && isCurrent()) await checkName(row).catch(warn);
    if (isCurrent()) await describe(row).catch(warn);
  }
  if (running === mine) stopMenuDetails();
  // What the traveller has cleared meanwhile doesn't come back.
  if (latest !== result)
    await translationHistoryService
      .replacePictureTranslation(latest)
      .catch((error) => console.warn('[PictureTranslate] The details were not kept:', error));
}
