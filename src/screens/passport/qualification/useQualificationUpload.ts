import { useEffect, useRef, useState } from 'react';
import { ErrorRecord, UNHANDLED } from '@/api/errorRecord';
import { useApplyVehicleDrivingLicence, useUploadApplyImages } from '@/hooks/mutations/mutationHooks';
import { useIsShown } from '@/hooks/useIsShown';
import { NavigationService } from '@/navigation/NavigationService';
import { holdSession } from '@/stores/heldSession';
import { showToast } from '@/stores/toastStore';
import { documentForm } from '../document/documentForm';
import { SIDES } from './sides';
import type { SidePhotos } from './useRentQualificationPhotoStore';

/** Slower and slower; it only shows that something goes on. */
export function nextProgress(progress: number) {
  if (progress <= 50) return progress + 3;
  if (progress <= 75) return progress + 2;
  return progress <= 90 ? progress + 1 : progress;
}

/** How it ended: on the page, and as a message for whoever has followed a link meanwhile. */
export const ENDS = { SUCCESS: '申請已送出！', ERROR: '喔噢！上傳失敗' };

const TICK_MS = 1000;
/** The ring closes before the good news. */
const CLOSING_MS = 1500;

type Status = 'UPLOADING' | 'SENT' | 'SUCCESS' | 'ERROR';

/** Uploads the four photos and applies with them, at once and whenever the rider tries again. */
export function useQualificationUpload(photos: SidePhotos) {
  const { mutateAsync: upload } = useUploadApplyImages();
  const { mutateAsync: apply } = useApplyVehicleDrivingLicence();
  const isShown = useIsShown();
  const [status, setStatus] = useState<Status>('UPLOADING');
  const [progress, setProgress] = useState(0);

  /** With the photos' numbers. Where only the application failed, another try needs no photos. */
  const form = useRef<string | null>(null);
  const uploadPhotos = async () => {
    const forms = await Promise.all(SIDES.map((side) => documentForm(photos[side.field], side.attachmentType)));
    const replies = await upload(forms);
    const ids = replies.map(({ data }) => (data?.success ? data.result?.id : undefined));
    if (!ids.every(Boolean)) throw new ErrorRecord(UNHANDLED);
    return JSON.stringify(Object.fromEntries(SIDES.map(({ idField }, index) => [idField, ids[index]])));
  };
  const send = async () => {
    form.current ??= await uploadPhotos();
    await apply({ applicationForm: form.current });
  };
  const applyRentQualification = async () => {
    setStatus('UPLOADING');
    setProgress(0);
    const { isSameRider } = holdSession();
    const page = NavigationService.getCurrentRouteName();
    const end = await send().then(
      () => 'SENT' as const,
      // The page says it, and offers to try again.
      () => 'ERROR' as const,
    );
    if (isShown.current) setStatus(end);
    const isInSight = isShown.current && page === NavigationService.getCurrentRouteName();
    if (!isInSight && isSameRider()) showToast(end === 'SENT' ? ENDS.SUCCESS : ENDS.ERROR);
  };

  const isSent = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: sent when the step opens, then only when the rider asks
  useEffect(() => {
    // Development runs effects twice.
    if (!isSent.current) void applyRentQualification();
    isSent.current = true;
  }, []);

  useEffect(() => {
    if (status === 'UPLOADING') {
      const timer = setInterval(() => setProgress(nextProgress), TICK_MS);
      return () => clearInterval(timer);
    }
    if (status === 'SENT') {
      const timer = setTimeout(() => setStatus('SUCCESS'), CLOSING_MS);
      return () => clearTimeout(timer);
    }
  }, [status]);

  return { status, progress: status === 'SENT' ? 100 : progress, applyRentQualification };
}
