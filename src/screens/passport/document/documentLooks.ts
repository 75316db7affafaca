/*
 * Describes as data how each kind of document looks while it is photographed and while its photo
 * is checked. The looks for campus passes are built once and found by form key through
 * `getApplyPictureInfo`; `officialCard` builds one around a title whenever it is called.
 * `DocumentPage` reads the size, texts and colours from a look, `DocumentCamera` adds the tools of
 * the camera part, and `DocumentPreview` the answers of the review part.
 */
import type { ImageSourcePropType } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { computeImageScaleHeight } from '@/components/imageSize';
import { ApplyPassportForm, type PassportPictureKey } from '@/models/applyPassportForm';
import { Colors } from '@/styles/colors';
import noticeFilter from '@/styles/images/ApplyPassport/admission_notification_filter.png';
import outline from '@/styles/images/ApplyPassport/student_card_border.png';
import studentCardFilter from '@/styles/images/ApplyPassport/student_card_filter.png';
import cardFilter from '@/styles/images/ApplyVehicleRentQualification/card_filter.png';

type Texts = { title?: string; lines: string[]; color: string; background: string };
type Answer = { id: string; title: string };

/** How one kind of document is photographed and looked through. */
export type DocumentLook = {
  /** Of the window on the document. */
  sizeWithin: (windowWidth: number) => { width: number; height: number };
  radius: number;
  camera: Texts & {
    outline?: ImageSourcePropType;
    /** In a speech bubble below. */
    hint?: string;
    /**
     * Both the width and the height of the icon.
     */
    shutter: number;
    /** Otherwise it goes with the camera. */
    isShutterAlwaysShown?: boolean;
  };
  review: Texts & {
    /** Over the photo, the last one in front. */
    overlays: ImageSourcePropType[];
    next: Answer;
    again: Answer;
    /** Side by side, as wide as the photo. */
    areAnswersInRow?: boolean;
  };
  /** Below the window. */
  caption?: string;
};

const CARD = { width: 340, height: 214 };

const ON_BLACK = { color: Colors.WHITE, background: Colors.BLACK };
/**
 * Shared by the campus cards and the notice, which each add their own `overlays`.
 * `areAnswersInRow` is left out, so the answers stand one below the other.
 */
const PASSPORT_REVIEW = {
  title: '檢查一下',
  lines: ['請確認證件是否清晰', '確認名字/系所/學校/入學年資訊清晰'],
  color: Colors.PRIMARY_2,
  background: Colors.WHITE,
  next: { id: BUTTON_ID.MAIN.CONFIRM, title: '確認上傳' },
  again: { id: BUTTON_ID.MAIN.CANCEL, title: '重拍一次？' },
};

/**
 * The title heads the camera page only, as the review has its own. Front and back differ in
 * nothing else.
 */
const campusCard = (title: string): DocumentLook => ({
  sizeWithin: (width) => computeImageScaleHeight(CARD, width * 0.9),
  radius: 20,
  camera: {
    ...ON_BLACK,
    title,
    lines: ['請確認證件是否清晰'],
    outline,
    hint: '請讓系所/學校/入學年一起入鏡',
    shutter: 70,
  },
  review: { ...PASSPORT_REVIEW, overlays: [studentCardFilter] },
});

const FRONT = campusCard('拍照證件正面');
const BACK = campusCard('拍照證件反面');
const NOTICE: DocumentLook = {
  // As wide as the window but of a fixed height: a window of 400 gives 400 by 320.
  sizeWithin: (width) => ({ width, height: 320 }),
  radius: 0,
  camera: { ...ON_BLACK, title: '拍照新生入學通知', lines: ['請讓名字/學校/入學年一起入鏡'], shutter: 70 },
  review: { ...PASSPORT_REVIEW, overlays: [noticeFilter] },
};

/**
 * The `Record` type demands a look for each key, so a new `PassportPictureKey` does not compile
 * without one. Students and staff share the same two card objects: a change to `FRONT` or `BACK`
 * shows for both.
 */
const PASSPORT_LOOKS: Record<PassportPictureKey, DocumentLook> = {
  studentCardFront: FRONT,
  studentCardBack: BACK,
  studentAdmissionNotification: NOTICE,
  staffCardFront: FRONT,
  staffCardBack: BACK,
};

/**
 * Typed as plain strings so that `includes` accepts any key that has yet to be checked.
 */
const PASSPORT_KEYS: readonly string[] = Object.values(ApplyPassportForm.getUploadPicturePropKeys());

/**
 * The check comes before the cast, because the key may be any string. An unknown one throws here,
 * with its name, and not later when a page reads fields of `undefined`.
 */
export function getApplyPictureInfo(key: string) {
  if (!PASSPORT_KEYS.includes(key)) throw new Error(`Have no apply picture type: ${key}`);
  return PASSPORT_LOOKS[key as PassportPictureKey];
}

/** Identity cards and licences, on the pages of a sheet. */
export const officialCard = (title: string): DocumentLook => ({
  // Leaves 32 of the window free: 372 gives a card 340 wide. The answers in a row take their width
  // from this too.
  sizeWithin: (width) => computeImageScaleHeight(CARD, width - 32),
  radius: 22,
  camera: {
    ...ON_BLACK,
    lines: ['請將證件完整置於白色框內，', '避免反光與遮擋。'],
    outline,
    shutter: 80,
    isShutterAlwaysShown: true,
  },
  review: {
    ...ON_BLACK,
    lines: ['請確認證件上的文字與照片清晰可見，', '沒有反光或模糊。'],
    overlays: [outline, cardFilter],
    next: { id: BUTTON_ID.MAIN.OPEN('camera'), title: '拍好了，下一步' },
    again: { id: BUTTON_ID.MAIN.GO_BACK, title: '再拍一次' },
    areAnswersInRow: true,
  },
  caption: title,
});
