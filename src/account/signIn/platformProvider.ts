interface Phone {
  manufacturer: string;
  brand: string;
  hasPlayServices: boolean;
  huaweiClientId: string | undefined;
}

const isHuaweiDevice = ({ manufacturer, brand }: Pick<Phone, 'manufacturer' | 'brand'>) =>
  /huawei/i.test(`${manufacturer} ${brand}`);

/** The one provider that belongs to the phone, beside WeChat. Huawei phones never offer Google. */
export function platformProvider(phone: Phone): 'huawei' | 'google' | null {
  if (isHuaweiDevice(phone)) return phone.huaweiClientId ? 'huawei' : null;
  return phone.hasPlayServices ? 'google' : null;
}
