/*
 * Describes riders by the state of their application for a pass. One factory writes the record,
 * and each rider states only what differs from an application that was sent and not yet reviewed.
 * The last rider has no application and differs in account fields alone.
 */
import type { AccountApplyRecord, PassportApplicationForm } from '@/models/records/application';
import { LOCATION_KEY } from '../../catalogue/places';
import { newId } from '../../ids';
import type { World } from '../../world';
import type { Rider } from '../rider';
import { ago, DAY_MS, type Situation, type Situations } from '../seeding';

/**
 * Counts forward, the other way round from ago: day(-30) is 30 days back, day(300) lies ahead.
 */
const day = (days: number) => new Date(ago(-days * DAY_MS)).toISOString();

const STUDENT: PassportApplicationForm = {
  passportType: 'Student',
  school: LOCATION_KEY,
  dep: '資訊工程學系',
  validateStudentType: 'STUDENT_CARD',
  degree: 'COLLEGE_STUDENT',
  grade: 'SECOND_YEAR',
};
const STAFF: PassportApplicationForm = {
  passportType: 'Staff',
  school: LOCATION_KEY,
  validateStudentType: 'STUDENT_CARD',
  degree: null,
  grade: null,
};
/**
 * Worked out once at load, unlike the dates inside prepare.
 */
const APPROVED = { approved: true, reviewTime: day(-30), endTime: day(300) };

/**
 * Leaving out state means approved; an empty object keeps the application waiting, since only
 * undefined brings in the default.
 */
const applicant = (
  name: string,
  about: string,
  state: Partial<AccountApplyRecord> = APPROVED,
  form = STUDENT,
): Situation => ({
  name,
  about,
  prepare: (world: World, rider: Rider) => {
    // The state is spread last and wins. Waiting and refused are both not approved; what tells
    // them apart is reviewTime, null for the first and yesterday for the second. An expired pass
    // stays approved, with its end set to yesterday.
    rider.applications.push({
      id: newId(world),
      accountId: rider.account.id,
      applicationForm: JSON.stringify(form),
      approved: false,
      selected: true,
      reviewTime: null,
      startTime: day(-31),
      endTime: day(300),
      ...state,
    });
  },
});

/** Applications. */
export const passportRiders: Situations = {
  Applications: [
    applicant('student', 'a student’s pass'),
    applicant('student-waiting', 'has applied for a student’s pass', {}),
    applicant('student-refused', 'was refused a student’s pass', { reviewTime: day(-1) }),
    applicant('student-expired', 'a student’s pass that has run out', { ...APPROVED, endTime: day(-1) }),
    applicant('staff', 'a pass for staff', { ...APPROVED, endTime: '9999-01-01T00:00:00+08:00' }, STAFF),
    {
      name: 'two-of-five-papers',
      about: 'has sent two of the five pictures for e-motorbikes',
      account: {
        frontIdCardFileId: 1,
        backIdCardFileId: 2,
        isDrivingLicenceVerified: false,
        isStudentCardVerified: false,
      },
    },
  ],
};
