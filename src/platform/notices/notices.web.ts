import { drawNotice } from './drawNotice';
import { noticeBoard } from './noticeBoard';

noticeBoard.drawWith(drawNotice);

// A page that is closed rings no more: whoever arms notices does so at each start.
export const { notices } = noticeBoard;
