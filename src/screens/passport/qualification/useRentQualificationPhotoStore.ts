import type { Photo } from '@/platform/camera.types';
import { deletePhotos } from '@/platform/photo';
import { createStore } from '@/stores/createStore';
import { SIDES, type SideField } from './sides';

export type SidePhotos = Record<SideField, Photo | null>;

const NONE: SidePhotos = {
  frontIdCardPhoto: null,
  backIdCardPhoto: null,
  frontDrivingLicencePhoto: null,
  backDrivingLicencePhoto: null,
};

/** The photos of the application that is being made. They go with its screen. */
export const useRentQualificationPhotoStore = createStore(NONE, (set) => ({
  setPhoto: (field: SideField, photo: Photo) => set({ [field]: photo }),
  clearAll: () => set(NONE),
}));

// No page shows a photo that was taken again or has gone with the screen.
useRentQualificationPhotoStore.subscribe((now, before) =>
  deletePhotos(SIDES.map(({ field }) => (now[field] === before[field] ? undefined : before[field]?.path))),
);
