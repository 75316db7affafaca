/** What riders of e-motorbikes show: where the photo is kept, its name, its kind as an upload, its id in the application. */
export const SIDES = [
  { field: 'frontIdCardPhoto', title: '身分證正面', attachmentType: 'frontIdCard', idField: 'frontIdCardPhotoId' },
  { field: 'backIdCardPhoto', title: '身分證反面', attachmentType: 'backIdCard', idField: 'backIdCardPhotoId' },
  {
    field: 'frontDrivingLicencePhoto',
    title: '機車駕照正面',
    attachmentType: 'frontDrivingLicence',
    idField: 'frontDrivingLicencePhotoId',
  },
  {
    field: 'backDrivingLicencePhoto',
    title: '機車駕照反面',
    attachmentType: 'backDrivingLicence',
    idField: 'backDrivingLicencePhotoId',
  },
] as const;

export type SideField = (typeof SIDES)[number]['field'];
