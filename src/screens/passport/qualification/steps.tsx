/*
 * Builds the list of steps for the qualification sheet from SIDES, so the order there is the order
 * in which the papers are photographed. Each side gives two neighbouring steps, and the upload
 * follows as the last.
 */
import type { Photo } from '@/platform/camera.types';
import type { Step } from '../document/BottomSheetStepper';
import { CardPictureCamera, PreviewCardPhoto } from '../document/CardSteps';
import { ApplyRentQualification } from './ApplyRentQualification';
import { SIDES, type SideField } from './sides';
import type { SidePhotos } from './useRentQualificationPhotoStore';

type Given = {
  photos: SidePhotos;
  setPhoto: (field: SideField, photo: Photo) => void;
  onClose: () => void;
  onSent: () => void;
};

/** Camera and preview for each side, then the upload. */
export function qualificationSteps({ photos, setPhoto, onClose, onSent }: Given): Step[] {
  // The cameras stand at 0, 2, 4 and 6, each followed by its preview. A camera renders nothing
  // unless its turn has come.
  const cards = SIDES.flatMap(({ field, title }, index): Step[] => [
    ({ currentStep, onNext }) =>
      currentStep === 2 * index && (
        <CardPictureCamera
          title={title}
          progress={`(${index + 1}/${SIDES.length})`}
          onPhotoTaken={(photo) => {
            // Stored before moving on, because the preview reads the photo from there.
            setPhoto(field, photo);
            onNext();
          }}
          onClose={onClose}
        />
      ),
    ({ onNext, onPrev }) => (
      <PreviewCardPhoto
        photo={photos[field]}
        title={title}
        nextButtonText={index === SIDES.length - 1 ? '確認上傳' : undefined}
        onNext={onNext}
        onPrev={onPrev}
        onClose={onClose}
      />
    ),
  ]);
  // With four sides the upload is step 8. It sends on mounting, so rendering it any earlier would
  // start the upload without all the photos.
  return [
    ...cards,
    ({ currentStep }) =>
      currentStep === cards.length && <ApplyRentQualification {...photos} onNext={onSent} onClose={onClose} />,
  ];
}
