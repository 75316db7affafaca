import { ModalText } from './ModalText';
import { NoticeFrame, type NoticeProps } from './NoticeFrame';

/** A notice with one button. The caller shows and hides it. */
export function BasicModal({ noticeContent = '', ...frame }: NoticeProps) {
  return (
    <NoticeFrame {...frame}>
      {typeof noticeContent === 'string' ? <ModalText content={noticeContent} /> : noticeContent}
    </NoticeFrame>
  );
}
