import { defineTexts } from '@/core/texts/texts';

export const updateTexts = defineTexts({
  'app_update.force_title': {
    en: 'Update Required',
    zh: '需要更新',
    es: 'Actualización necesaria',
    fr: 'Mise à jour requise',
    ja: '更新が必要です',
    de: 'Aktualisierung erforderlich',
    ko: '업데이트 필요',
    ar: 'التحديث مطلوب',
  },
  'app_update.force_message': {
    en: 'A new version of Velmora is available. Please update to the latest version to continue.',
    zh: 'Velmora 有新版本可用。请更新到最新版本以继续使用。',
    es: 'Hay una nueva versión de Velmora disponible. Actualiza a la última versión para continuar.',
    fr: 'Une nouvelle version de Velmora est disponible. Veuillez effectuer la mise à jour pour continuer.',
    ja: 'Velmoraの新しいバージョンが利用可能です。続行するには最新バージョンに更新してください。',
    de: 'Eine neue Version von Velmora ist verfügbar. Bitte aktualisiere auf die neueste Version, um fortzufahren.',
    ko: 'Velmora의 새 버전이 있습니다. 계속하려면 최신 버전으로 업데이트하세요.',
    ar: 'يتوفر إصدار جديد من Velmora. يرجى التحديث إلى أحدث إصدار للمتابعة.',
  },
  'app_update.update': {
    en: 'Update',
    zh: '更新',
    es: 'Actualizar',
    fr: 'Mettre à jour',
    ja: '更新',
    de: 'Aktualisieren',
    ko: '업데이트',
    ar: 'تحديث',
  },
});
