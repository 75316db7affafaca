/*
 * Lists samples that render parts of the passport screens with fixed props, so that states which
 * normally need an upload or a decision by the service can be looked at directly.
 */
import type { Sample } from '@/components/gallery/sample';
import { SuccessfulApplyPassportModal } from './form/SuccessfulApplyPassportModal';
import { Uploader } from './olderForm/Uploader';
import { EggLoadingAnimation } from './pictures/EggLoadingAnimation';
import { CircularProgress } from './qualification/CircularProgress';

/** Parts of these screens in states that are hard to reach. */
export const passportSamples: Sample[] = [
  {
    name: 'Approved at once',
    group: 'passport',
    render: () => <SuccessfulApplyPassportModal outcome="APPROVED" onConfirm={() => {}} />,
  },
  { name: 'Uploading a picture', group: 'passport', render: EggLoadingAnimation },
  {
    name: 'Uploading an application',
    group: 'passport',
    render: () => <CircularProgress size={274} progress={64} />,
  },
  {
    name: 'An accepted paper',
    group: 'passport',
    // A file id other than 0 selects the filled tile, and isVerified disables it, so no onUpload
    // is needed.
    render: () => <Uploader type="frontIdCard" uploadSuccessTitle="已上傳身份證正面" uploadedFileId={1} isVerified />,
  },
];
