import { PageNotice } from './PageNotice';

/** After a read that succeeded and found nothing. */
export const NoData = () => <PageNotice text="尚無資訊" />;
