import { defineTexts } from '@/core/texts/texts';

/** Read before one pays, and again before one cancels. */
export const refundTexts = defineTexts({
  'refund.nothing': {
    en: 'If you cancel, you get nothing back of {{amount}}.',
    zh: '如果取消，{{amount}} 将不予退还。',
    es: 'Si cancelas, no recuperas nada de {{amount}}.',
    fr: 'Si vous annulez, les {{amount}} ne vous seront pas remboursés.',
    ja: 'キャンセルした場合、{{amount}}は一切返金されません。',
    de: 'Wenn du stornierst, bekommst du von {{amount}} nichts zurück.',
    ko: '취소하면 {{amount}} 중 돌려받는 금액이 없습니다.',
    ar: 'إذا ألغيت الحجز، فلن تسترد شيئًا من {{amount}}.',
  },
  'refund.less_fees': {
    en: 'If you cancel, you get your money back, less any fees.',
    zh: '如果取消，扣除手续费后会退款给您。',
    es: 'Si cancelas, recuperas el dinero, salvo posibles comisiones.',
    fr: 'Si vous annulez, la somme vous est rendue, moins les frais éventuels.',
    ja: 'キャンセルすると、手数料を除いた金額が返金されます。',
    de: 'Wenn du stornierst, bekommst du dein Geld zurück, abzüglich möglicher Gebühren.',
    ko: '취소하면 수수료를 뺀 금액이 환불됩니다.',
    ar: 'إذا ألغيت الحجز، فستسترد المبلغ بعد خصم أي رسوم.',
  },
  'refund.unknown_flight': {
    en: 'If you cancel, it depends on the fare whether you get money back.',
    zh: '如果取消，能否退款取决于票价规则。',
    es: 'Si cancelas, el reembolso depende de la tarifa.',
    fr: 'Si vous annulez, le remboursement dépend du tarif.',
    ja: 'キャンセル時の返金の有無は、運賃の条件によって決まります。',
    de: 'Wenn du stornierst, hängt es vom Tarif ab, ob du Geld zurückbekommst.',
    ko: '취소 시 환불 여부는 운임 조건에 따라 달라집니다.',
    ar: 'إذا ألغيت الحجز، فاسترداد المبلغ يعتمد على شروط التذكرة.',
  },
  'refund.unknown_hotel': {
    en: 'If you cancel, it depends on the hotel’s terms whether you get money back.',
    zh: '如果取消，能否退款取决于酒店的取消政策。',
    es: 'Si cancelas, el reembolso depende de las condiciones del hotel.',
    fr: 'Si vous annulez, le remboursement dépend des conditions de l’hôtel.',
    ja: 'キャンセル時の返金の有無は、ホテルのキャンセルポリシーによって決まります。',
    de: 'Wenn du stornierst, hängt es vom Hotel ab, ob du Geld zurückbekommst.',
    ko: '취소 시 환불 여부는 호텔 취소 정책에 따라 달라집니다.',
    ar: 'إذا ألغيت الحجز، فاسترداد المبلغ يعتمد على سياسة الفندق.',
  },
});

/** What comes back of a sum such as "EUR 103.30" when the booking is cancelled. */
export function refundText(
  kind: 'flight' | 'hotel',
  refundable: boolean | null | undefined,
  amount: string,
): string {
  if (refundable === false)
    return refundTexts.t('refund.nothing', { amount: amount.replaceAll(' ', '\u00a0') });
  return refundTexts.t(refundable ? 'refund.less_fees' : `refund.unknown_${kind}`);
}
