/** A rider's application for a campus pass, or for the right to rent e-motorbikes. */
export type AccountApplyRecord = {
  id: number;
  accountId?: number;
  applyFor?: string;
  itemId?: number;
  /** JSON text of `PassportApplicationForm`. */
  applicationForm: string;
  approved: boolean;
  selected: boolean;
  reviewTime: string | null;
  startTime: string | null;
  endTime: string | null;
};
export type AccountApplyRequest = {
  accountId: number;
  applyFor: string;
  itemId: number;
  applicationForm: string;
  startTime: string;
  endTime: string;
};
export type AccountApplyReply = { instance: AccountApplyRecord };

export type PassportApplicationForm = {
  passportType?: string | null;
  school?: string | null;
  dep?: string | null;
  validateStudentType?: string | null;
  degree?: string | null;
  grade?: string | null;
  /** Upload ids of the pictures. */
  studentCardFront?: number | string;
  studentCardBack?: number | string;
  studentAdmissionNotification?: number | string;
  staffCardFront?: number | string;
  staffCardBack?: number | string;
};

/** A kind of pass: `type` is a school key, "_" and "Student" or "Staff". */
export type PassportRecord = { id: number; type: string };

export type UploadApplyImageReply = { success?: boolean; result: { id: number } };

/** `applicationForm` is the JSON text of `DrivingLicenceForm`. */
export type DrivingLicenceRequest = { applicationForm: string };
export type DrivingLicenceForm = {
  frontIdCardPhotoId: number;
  backIdCardPhotoId: number;
  frontDrivingLicencePhotoId: number;
  backDrivingLicencePhotoId: number;
};
