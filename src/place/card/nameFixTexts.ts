/*
 * Holds the words around correcting a place's name: the button, its explanation and two messages
 * for when it doesn't work. Being asked to slow down has a message of its own, apart from the
 * general failure.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * Each key has the same eight languages, and a new key needs them too if nobody is to miss a text.
 * The card's test finds the button by the English label followed by the beginning of the English
 * tooltip, so a change to either has to be made there as well.
 */
export const nameFixTexts = defineTexts({
  'fix_translation.button': {
    en: 'Fix name',
    zh: '修正名称',
    es: 'Corregir nombre',
    fr: 'Corriger le nom',
    ja: '名称を修正',
    de: 'Namen korrigieren',
    ko: '이름 수정',
    ar: 'تصحيح الاسم',
  },
  'fix_translation.tooltip': {
    en: 'Replace this name with the official local name',
    zh: '将此名称替换为当地的官方名称',
    es: 'Sustituir este nombre por el nombre oficial local',
    fr: 'Remplacer ce nom par le nom officiel local',
    ja: 'この名称を現地の正式名称に置き換える',
    de: 'Diesen Namen durch den offiziellen Namen vor Ort ersetzen',
    ko: '이 이름을 현지 공식 명칭으로 바꾸기',
    ar: 'استبدال هذا الاسم بالاسم المحلي الرسمي',
  },
  'fix_translation.failed': {
    en: 'Couldn’t fix the name. Please try again later.',
    zh: '无法修正名称，请稍后再试。',
    es: 'No se ha podido corregir el nombre. Inténtalo más tarde.',
    fr: 'Le nom n’a pas pu être corrigé. Réessayez plus tard.',
    ja: '名称を修正できませんでした。しばらくしてからもう一度お試しください。',
    de: 'Der Name ließ sich nicht korrigieren. Versuch es später noch einmal.',
    ko: '이름을 수정하지 못했습니다. 나중에 다시 시도해 주세요.',
    ar: 'تعذّر تصحيح الاسم. حاول مرة أخرى لاحقًا.',
  },
  'fix_translation.rate_limited': {
    en: 'Too many requests. Please try again later.',
    zh: '请求过多，请稍后再试。',
    es: 'Demasiadas solicitudes. Inténtalo más tarde.',
    fr: 'Trop de demandes. Réessayez plus tard.',
    ja: 'リクエストが多すぎます。しばらくしてからもう一度お試しください。',
    de: 'Zu viele Anfragen. Versuch es später noch einmal.',
    ko: '요청이 너무 많습니다. 나중에 다시 시도해 주세요.',
    ar: 'طلبات كثيرة جدًا. حاول مرة أخرى لاحقًا.',
  },
});
