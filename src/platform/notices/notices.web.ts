import { drawNotice, removeNotice, removeNotices } from './drawNotice';
import { noticeBoard } from './noticeBoard';
import type { Notices } from './notices.types';

noticeBoard.drawWith(drawNotice);

// A page that is closed rings no more: whoever arms notices does so at each start.
export const notices = {
  ...noticeBoard.notices,
  async dismiss(isMeant) {
    for (const { id, data } of noticeBoard.shown()) if (isMeant(data)) removeNotice(id);
    await noticeBoard.notices.dismiss(isMeant);
  },
  async dismissAll() {
    removeNotices();
    await noticeBoard.notices.dismissAll();
  },
} satisfies Notices;
