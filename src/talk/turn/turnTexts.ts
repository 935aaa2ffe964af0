/*
 * Holds the messages for a turn that can't start, be understood or be completed, in eight
 * languages. Callers type their keys from `rows`, so a renamed key shows up as a type error
 * wherever the old one is used.
 */
import { defineTexts } from '@/core/texts/texts';

/**
 * The message for a refused microphone is not among these rows; `createListening` takes it from
 * `speechTexts`. The two "failed" rows serve as fallback texts for `getNetworkErrorMessage`.
 */
export const turnTexts = defineTexts({
  'common.voice_cmd_could_not_understand': {
    en: 'Could not understand audio',
    zh: '没有听清您说的话',
    es: 'No se ha entendido lo que has dicho',
    fr: 'Je n’ai pas compris ce que vous avez dit',
    ja: '音声を聞き取れませんでした',
    de: 'Das war nicht zu verstehen',
    ko: '말씀을 알아듣지 못했습니다',
    ar: 'لم أفهم ما قلته',
  },
  'common.voice_cmd_enter_command': {
    en: 'Please enter a command',
    zh: '请输入您的需求',
    es: 'Escribe qué necesitas',
    fr: 'Écrivez ce que vous souhaitez',
    ja: 'ご用件を入力してください',
    de: 'Schreib, was du möchtest',
    ko: '원하는 내용을 입력하세요',
    ar: 'اكتب ما تريده',
  },
  'common.voice_cmd_failed_start': {
    en: 'Failed to start listening',
    zh: '无法开始收听',
    es: 'No se ha podido empezar a escuchar',
    fr: 'L’écoute n’a pas pu démarrer',
    ja: '音声の聞き取りを開始できませんでした',
    de: 'Ich kann gerade nicht zuhören',
    ko: '듣기를 시작하지 못했습니다',
    ar: 'تعذّر بدء الاستماع',
  },
  'common.voice_cmd_failed_process': {
    en: 'Failed to process command',
    zh: '未能完成您的请求',
    es: 'No se ha podido completar la petición',
    fr: 'La demande n’a pas abouti',
    ja: 'ご依頼を処理できませんでした',
    de: 'Das hat nicht geklappt',
    ko: '요청을 처리하지 못했습니다',
    ar: 'تعذّر تنفيذ طلبك',
  },
});
