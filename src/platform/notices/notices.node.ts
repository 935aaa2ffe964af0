import { noticeBoard } from './noticeBoard';

export const { notices } = noticeBoard;
