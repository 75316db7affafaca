/*
 * Static data for two cards, one per kind of pass, each with its texts, the papers that prove the
 * status and a model image for one side. A reader gets the array in this order, student first.
 */
import type { ImageSourcePropType } from 'react-native';
import type { PassportType } from '@/models/applyPassportForm';
import staff from '@/styles/images/ApplyPassport/staff.png';
import student from '@/styles/images/ApplyPassport/student.png';

type TypeCard = {
  type: PassportType;
  name: string;
  applyDesc: string;
  applyMethods: string[];
  leftModelImage?: ImageSourcePropType;
  rightModelImage?: ImageSourcePropType;
  /**
   * In both entries the hand is on the side without a model image: the student card has its model
   * on the left and its hand on the right, the staff card the reverse.
   */
  showLeftHand: boolean;
  showRightHand: boolean;
};

export const applyPassportTypeCards: TypeCard[] = [
  {
    type: 'Student',
    name: '學生護照',
    applyDesc: '可用以下方式申請學生身份：',
    applyMethods: ['學生證件', '新生入學通知'],
    leftModelImage: student,
    showLeftHand: false,
    showRightHand: true,
  },
  {
    type: 'Staff',
    name: '職員護照',
    applyDesc: '可用以下方式申請校務身份：',
    applyMethods: ['教職員證件', '校務證件'],
    rightModelImage: staff,
    showLeftHand: true,
    showRightHand: false,
  },
];
