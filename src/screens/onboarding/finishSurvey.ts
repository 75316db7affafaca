import { AppConstants } from '@/constants/app';
import type { FinishedRegisterProcess } from '@/hooks/coreInfo/registerProcess';
import { storage } from '@/platform/storage';
import type { UserType } from './userTypes';

/** The service keeps the answer for the rider, the device for the results of the first ride. */
export async function finishSurvey(process: FinishedRegisterProcess, userType: UserType) {
  await process.finishUsage({ userType });
  await storage.setItem(AppConstants.ONBOARD_USER_TYPE, userType);
}
