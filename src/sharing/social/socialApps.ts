export type SocialApp =
  'x' | 'facebook' | 'whatsapp' | 'instagram' | 'tiktok' | 'xiaohongshu' | 'wechat';

interface Target {
  app: SocialApp;
  name: string;
  /** What it calls itself where it is used. */
  ownName?: string;
  /** The page that takes a link over. */
  page?: (words: string, link: string) => string;
  /** Of an app that takes nothing over: it is opened, and the link pasted there. */
  scheme?: string;
}

const part = encodeURIComponent;

/** Where a link can be shared, in the order of their buttons. */
export const SOCIAL_APPS: readonly Target[] = [
  {
    app: 'x',
    name: 'X',
    page: (words, link) => `https://x.com/intent/tweet?url=${part(link)}&text=${part(words)}`,
  },
  {
    app: 'facebook',
    name: 'Facebook',
    page: (_words, link) => `https://www.facebook.com/sharer/sharer.php?u=${part(link)}`,
  },
  {
    app: 'whatsapp',
    name: 'WhatsApp',
    page: (words, link) => `https://wa.me/?text=${part(words)}%20${part(link)}`,
  },
  { app: 'instagram', name: 'Instagram', scheme: 'instagram://' },
  { app: 'tiktok', name: 'TikTok', scheme: 'snssdk1233://' },
  { app: 'xiaohongshu', name: 'Xiaohongshu', ownName: '小红书', scheme: 'xhsdiscover://' },
  { app: 'wechat', name: 'WeChat', scheme: 'weixin://' },
];
