import type { User } from '@/models/user';

/** The five pictures of the form, and by which of the rider's rights each is known to be accepted. */
export const rentQualificationPictureTypes = [
  { key: 'frontIdCard', name: '身份證正面', right: 'isIdCardVerified' },
  { key: 'backIdCard', name: '身份證反面', right: 'isIdCardVerified' },
  { key: 'frontDrivingLicence', name: '機車駕照正面', right: 'isDrivingLicenceVerified' },
  { key: 'frontStudentCard', name: '學生、校友或教職員工證正面', right: 'isStudentCardVerified' },
  { key: 'backStudentCard', name: '學生、校友或教職員工證反面', right: 'isStudentCardVerified' },
] as const;

export type Paper = (typeof rentQualificationPictureTypes)[number];

export const fileIdOf = (user: User, { key }: Paper) => user[`${key}FileId`] || 0;
export const hasAllPapers = (user: User) => rentQualificationPictureTypes.every((paper) => fileIdOf(user, paper));
