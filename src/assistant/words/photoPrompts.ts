/*
 * Builds the prompts for texts found in a photo: one to classify the text, others to translate it
 * by its kind, and a group that names, checks, corrects and describes a single dish. Most join an
 * instruction and the text through userTurn. Where a form is asked for, its field names are the
 * ones that parseContextualResponse looks for, so the two must change together. When sourceName
 * gives null for the source language, the shorter wording that leaves it out is used.
 */
import { promptLanguageName, userTurn } from '../prompts';
import { sourceName, translationInstruction } from './translationPrompt';

export type PhotoContentType = 'menu' | 'sign' | 'label' | 'document' | 'general';

/**
 * Each field needs a line of its own, since the parser looks for labels at the beginning of lines.
 */
const inForm = (...lines: string[]) => `Answer exactly in this format:\n${lines.join('\n')}`;

/**
 * The angle brackets matter: when a model only copies the form, isTemplatePlaceholder knows the
 * value by them and it is dropped.
 */
const NAME = 'Translation: <translated name>';
/** Warnings are asked for in English: from there a table translates them without a mistake. */
const DETAILS = [
  'Description: <brief description - cooking style, taste>',
  'Ingredients: <comma-separated list of main ingredients>',
  'Contains: <comma-separated allergens in the dish, in English: peanuts, tree nuts, shellfish, fish, dairy, eggs, wheat, soy, sesame>',
  'May contain: <allergens from cross-contamination, in English, or "none">',
];
/**
 * An exception to "Write the answers in" the target language, so it has to stand beside that
 * request. readAllergens looks the English words up and names them for the traveller.
 */
const WARNINGS_IN_ENGLISH = 'Always write the lines Contains and May contain in English.';

/**
 * The first 500 characters are enough to tell the kind, and they keep the prompt short for a long
 * document.
 */
export const buildContentAnalysisPrompt = (text: string): string =>
  userTurn(
    `Classify this text from a photo. Reply with one word only: menu, sign, label, document or general.
menu: food or drink items, possibly with prices
sign: short notices, warnings or directions
label: labels of products or items
document: paragraphs, sentences, articles, museum descriptions and other informational text
general: other short text`,
    text.slice(0, 500),
  );

function menuInstruction(from: string | null, to: string): string {
  const task = from
    ? `This is a line from a menu written in ${from}. Translate it into ${to} by its meaning, not its sound, and give its ingredients and allergens. Write the answers in ${to}, but keep the English field names.`
    : `Translate this menu item to ${to} and give its ingredients and allergens.`;
  // "May contain" has to stay after "Contains" in the form: describeMenuItem takes the allergens
  // as checked only when that label follows the list.
  return `${task} ${WARNINGS_IN_ENGLISH} ${inForm(NAME, ...DETAILS)}`;
}

function signInstruction(from: string | null, to: string): string {
  const task = from
    ? `Translate this sign from ${from} to ${to}, then explain briefly, in ${to}, what it means in context.`
    : `Translate this sign to ${to}, then explain briefly what it means in context.`;
  return `${task} ${inForm('Translation: <translation>', 'Description: <brief explanation>')}`;
}

export function buildContextualTranslationPrompt(
  text: string,
  source: string,
  target: string,
  type: PhotoContentType,
): string {
  const [from, to] = [sourceName(source), promptLanguageName(target)];
  if (type === 'menu') return userTurn(menuInstruction(from, to), text);
  if (type === 'sign') return userTurn(signInstruction(from, to), text);
  // Labels and general texts get the plain translation instruction, which takes the language codes
  // and not their names. Only documents go on to the prompt below.
  if (type !== 'document') return userTurn(translationInstruction(source, target), text);
  return userTurn(
    `Translate this paragraph to ${to}. It is informational text, such as a museum text, an article or a notice. Translate the whole text naturally and keep its meaning and flow. Output only the translation.`,
    text,
  );
}

/**
 * Asks for the name alone, which leaves the ingredients and warnings to buildMenuDetailsPrompt.
 */
export function buildMenuNamePrompt(text: string, target: string, source = 'auto'): string {
  const [from, to] = [sourceName(source), promptLanguageName(target)];
  const task = from
    ? `Translate this ${from} menu line into ${to}, by its meaning and not its sound. Give only the translation, written in ${to}.`
    : `Translate this menu item to ${to}. Give only the translated name.`;
  return userTurn(`${task} ${inForm(NAME)}`, text);
}

/**
 * The form has no line for the translation, as the name is settled by now. describeMenuItem puts
 * "Translation:" and the name before the answer, because the parser reads the other fields only
 * when it finds that one.
 */
export const buildMenuDetailsPrompt = (text: string, name: string, target: string): string => {
  const to = promptLanguageName(target);
  return userTurn(
    `This menu item is "${name}" in ${to}. Describe it in ${to}. ${WARNINGS_IN_ENGLISH} ${inForm(...DETAILS)}`,
    text,
  );
};

/**
 * The answer is read by its first word alone. verifyMenuName leaves room for three tokens, so the
 * correction asked for here is not used: after "WRONG" it asks for an English gloss and then for a
 * new name.
 */
export const buildMenuSelfCheckPrompt = (
  text: string,
  name: string,
  source: string,
  target: string,
): string =>
  `Source (${promptLanguageName(source)}): ${text}
Translation (${promptLanguageName(target)}): ${name}
Is the translation correct for this menu item? Answer exactly "OK" or "WRONG: " followed by the correct translation.`;

/**
 * First step of the correction. No source language is passed, so "auto" applies.
 */
export const buildMenuGlossPrompt = (text: string): string => buildMenuNamePrompt(text, 'en');

/**
 * Second step: the gloss from the step before gives the meaning, so that the model need not go by
 * the sound of the dish's name.
 */
export const buildMenuHintPrompt = (
  text: string,
  gloss: string,
  source: string,
  target: string,
): string => {
  const to = promptLanguageName(target);
  return userTurn(
    `This is a line from a menu written in ${promptLanguageName(source)}. In English it is "${gloss}". Translate it into ${to} by its meaning, not its sound. Give only the translation, written in ${to}. ${inForm(NAME)}`,
    text,
  );
};

/**
 * The row goes out as one line, so the model sees the cells together. For three cells the prompt
 * asks for "exactly 3 cells", which lets the answer be matched to the columns by position.
 */
export function buildTableRowPrompt(cells: string[], target: string, source = 'auto'): string {
  const [from, to] = [sourceName(source), promptLanguageName(target)];
  const task = from
    ? `Translate each cell of this ${from} table row to ${to}.`
    : `Translate each table cell to ${to}.`;
  return userTurn(
    `You are a translator. ${task} The cells are separated by "${TABLE_CELL_SEPARATOR}". Output only the translated cells in the same order, separated by "${TABLE_CELL_SEPARATOR}", with exactly ${cells.length} cells. Keep numbers, prices and times unchanged. No explanation and nothing added.`,
    cells.join(TABLE_CELL_SEPARATOR),
  );
}

/**
 * The blanks belong to the separator. The prompt both joins the cells with it and quotes it to the
 * model, so the two always agree.
 */
export const TABLE_CELL_SEPARATOR = ' | ';
