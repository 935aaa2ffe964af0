import { defineTexts } from '@/core/texts/texts';

/** Where alarms are. Only a trip that is saved has them: they ring without a network too. */
export const alarmTexts = defineTexts({
  'alarms.on_page': {
    en: 'While you travel, the day’s alarms are on your trip’s page. You can set them there, turn them off or remove them.',
    zh: '旅途中，当天的闹钟会显示在行程页面上，您可以在那里设置、关闭或删除。',
    es: 'Mientras viajas, las alarmas del día están en la página de tu viaje. Allí puedes ponerlas, apagarlas o quitarlas.',
    fr: 'Pendant le voyage, les alarmes du jour sont sur sa page : vous pouvez les régler, les couper ou les supprimer là.',
    ja: '旅行中は、その日のアラームが旅行のページに表示されます。そこで設定したり、オフにしたり、削除したりできます。',
    de: 'Unterwegs stehen die Alarme des Tages auf der Seite deiner Reise. Dort kannst du sie stellen, ausschalten oder entfernen.',
    ko: '여행 중에는 그날의 알람이 여행 페이지에 표시됩니다. 거기에서 맞추거나 끄거나 삭제할 수 있습니다.',
    ar: 'أثناء السفر تجد منبّهات اليوم في صفحة رحلتك، ويمكنك ضبطها أو إيقافها أو حذفها هناك.',
  },
  'alarms.save_first': {
    en: 'Alarms need your trip on this phone. Save it for offline use, and its page shows the day’s alarms while you travel.',
    zh: '要使用闹钟，请先把行程保存到手机上供离线使用。之后在旅途中，行程页面会显示当天的闹钟。',
    es: 'Para tener alarmas, el viaje debe estar en este teléfono. Guárdalo para usarlo sin conexión y su página mostrará las alarmas del día mientras viajas.',
    fr: 'Pour les alarmes, votre voyage doit être sur ce téléphone. Enregistrez-le hors ligne : sa page affichera les alarmes du jour pendant le voyage.',
    ja: 'アラームを使うには、まず旅行をオフライン用に保存してください。旅行中、その日のアラームが旅行のページに表示されます。',
    de: 'Für Alarme muss deine Reise auf diesem Handy sein. Speichere sie offline, dann zeigt ihre Seite unterwegs die Alarme des Tages.',
    ko: '알람을 쓰려면 먼저 여행을 오프라인용으로 저장해 주세요. 그러면 여행 중 그날의 알람이 여행 페이지에 표시됩니다.',
    ar: 'تحتاج المنبّهات إلى أن تكون رحلتك على هذا الهاتف. احفظها للاستخدام دون اتصال، فتعرض صفحتها منبّهات اليوم أثناء السفر.',
  },
});
