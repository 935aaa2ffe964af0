import { defineTexts } from '@/core/texts/texts';

export const pinnedPlaceTexts = defineTexts({
  'pinned_place_actions.unnamed_place': {
    en: 'Unnamed place',
    zh: '未命名地点',
    es: 'Lugar sin nombre',
    fr: 'Lieu sans nom',
    ja: '名前のない場所',
    de: 'Ort ohne Namen',
    ko: '이름 없는 장소',
    ar: 'مكان بلا اسم',
  },
  'pinned_place_actions.day_changed': {
    en: 'This day was changed on another device, so one of your changes didn’t fit any more. Please check the day.',
    zh: '这一天已在另一台设备上修改，您的一项更改已不再适用。请检查这一天的安排。',
    es: 'Este día se cambió en otro dispositivo y uno de tus cambios ya no encajaba. Revisa el día.',
    fr: 'Cette journée a été modifiée sur un autre appareil et l’un de vos changements ne convenait plus. Vérifiez-la.',
    ja: 'この日は別の端末で変更されたため、変更の1つを反映できませんでした。内容をご確認ください。',
    de: 'Dieser Tag wurde auf einem anderen Gerät geändert, und eine deiner Änderungen passte nicht mehr. Sieh ihn dir bitte an.',
    ko: '다른 기기에서 이 날의 일정이 바뀌어 변경 사항 하나를 반영하지 못했습니다. 일정을 확인해 주세요.',
    ar: 'تم تعديل هذا اليوم على جهاز آخر، فلم يعد أحد تعديلاتك مناسبًا. يُرجى مراجعة اليوم.',
  },
  'pinned_place_actions.sync_refused': {
    en: 'One of your changes to a day couldn’t be saved. Please check the day.',
    zh: '您对某一天的一项更改无法保存。请检查这一天的安排。',
    es: 'No se pudo guardar uno de tus cambios en un día. Revísalo.',
    fr: 'L’un de vos changements n’a pas pu être enregistré. Vérifiez la journée.',
    ja: '日程の変更の1つを保存できませんでした。内容をご確認ください。',
    de: 'Eine deiner Änderungen an einem Tag konnte nicht gespeichert werden. Sieh ihn dir bitte an.',
    ko: '일정 변경 사항 하나를 저장하지 못했습니다. 일정을 확인해 주세요.',
    ar: 'تعذّر حفظ أحد تعديلاتك على يوم من رحلتك. يُرجى مراجعة اليوم.',
  },
});
