import { noticeBoard } from './noticeBoard';

export const { exactAlarms } = noticeBoard;
