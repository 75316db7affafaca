/*
 * Gives one rider an approved student application, selected for use, naming a school and a
 * department.
 */
import type { PassportApplicationForm } from '@/models/records/application';
import { LOCATION_KEY } from '../../catalogue/places';
import { newId } from '../../ids';
import { ago, DAY_MS, type Situations } from '../seeding';

/**
 * Kept as an object so that its type is checked; the record holds it as JSON text.
 */
const FORM: PassportApplicationForm = { passportType: 'Student', school: LOCATION_KEY, dep: '哲學系' };

/** The map of jobs. */
export const jobsRiders: Situations = {
  Jobs: [
    {
      name: 'student-of-few',
      about: 'a student whose department follows few offers',
      // Reviewed and started 30 days ago, ending 300 days ahead: the negative span turns ago into
      // a future date.
      prepare: (world, rider) =>
        void rider.applications.push({
          id: newId(world),
          accountId: rider.account.id,
          applicationForm: JSON.stringify(FORM),
          approved: true,
          selected: true,
          reviewTime: new Date(ago(30 * DAY_MS)).toISOString(),
          startTime: new Date(ago(30 * DAY_MS)).toISOString(),
          endTime: new Date(ago(-300 * DAY_MS)).toISOString(),
        }),
    },
  ],
};
