/*
 * Draws the box for a wait or its outcome. The kind picks a row of message, picture and width,
 * which is spread over `LoadingModal`; nothing is drawn while the box isn't wanted or the
 * connection is lost. `LoadingType` is both exported again and attached to the component, so
 * callers can name a kind with one import.
 */
import { type LoadingKind, LoadingType } from '@/constants/loadingTypes';
import { useNetInfoStore } from '@/stores/netInfoStore';
import { type ImageType, LoadingModal } from './LoadingModal';

export { LoadingType };

type Row = { loadingMessage?: string; imageType?: ImageType; customModalWidth?: number };
const WIDE = 200;

/**
 * The record has to cover every LoadingKind, so a new kind without a row fails the type check. The
 * empty rows of HANDLING and LOADING leave all three settings to `LoadingModal`.
 */
const ROWS: Record<LoadingKind, Row> = {
  START_TO_LOCK: { loadingMessage: '鎖車中' },
  LOCKED: { loadingMessage: '已上鎖', imageType: 'success' },
  START_TO_UNLOCK: { loadingMessage: '租借中' },
  UNLOCKED: { loadingMessage: '租借成功', imageType: 'success' },
  SCAN_QRCODE_SUCCESS: { loadingMessage: '掃碼成功', imageType: 'success' },
  SCAN_QRCODE_FAIL: { loadingMessage: '解鎖失敗', imageType: 'error' },
  INPUT_INCORRECT: { loadingMessage: '輸入錯誤', imageType: 'error' },
  RECEIVED: { loadingMessage: '已收到', imageType: 'success' },
  INVALID_INVITATION_CODE: { loadingMessage: '您所掃描的優惠碼無效', imageType: 'error', customModalWidth: WIDE },
  USED_INVITATION_CODE: { loadingMessage: '你已換領過此優惠', imageType: 'error', customModalWidth: WIDE },
  INVITATION_CODE_ALL_OUT: { loadingMessage: '此優惠已換領完畢', imageType: 'error', customModalWidth: WIDE },
  INVITATION_CODE_OUT_OF_DATE: { loadingMessage: '此優惠已過期', imageType: 'error', customModalWidth: WIDE },
  PAYING: { loadingMessage: '付款中' },
  HANDLING: {},
  LOADING: {},
  BOUND: { loadingMessage: '綁定成功', imageType: 'success' },
};

/**
 * `string & {}` lets other strings through while editors still suggest the known kinds. An unknown
 * one finds no row, and spreading undefined adds no props.
 */
type Props = { loadingType: LoadingKind | (string & {}); visible: boolean };

/** Waiting makes no sense offline: the box comes back with the connection, if somebody still waits. */
export const CustomizeLoadingModal = Object.assign(
  function CustomizeLoadingModal({ loadingType, visible }: Props) {
    // A loss is reported when somebody meets it, so nobody asks before there is something to show.
    const isOffline = useNetInfoStore(({ netInfo }) => visible && netInfo.isDisconnected);
    // This return has to stay below the store hook: hooks must run in the same order on each
    // render, shown or not.
    if (!visible || isOffline) return null;
    return <LoadingModal type={loadingType} visible {...ROWS[loadingType as LoadingKind]} />;
  },
  { LoadingType },
);
