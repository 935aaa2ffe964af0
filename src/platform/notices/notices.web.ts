import { drawNotice, removeNotices } from './drawNotice';
import { noticeBoard } from './noticeBoard';
import type { Notices } from './notices.types';

noticeBoard.drawWith(drawNotice);

// A page that is closed rings no more: whoever arms notices does so at each start.
export const notices = {
  ...noticeBoard.notices,
  async dismissAll() {
    removeNotices();
    await noticeBoard.notices.dismissAll();
  },
} satisfies Notices;
