import type { Photo } from '@/platform/camera.types';
import { createStore } from '@/stores/createStore';
import type { SideField } from './sides';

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
