import { useNewStudentOrStaffCouponGift, useNewTouristCouponGift } from '@/hooks/queries/queryHooks';
import { isUserType, USER_TYPES, type UserType } from '../userTypes';

/** The new rider's gift, and the code that claims it. */
export function useCouponCodeByUserType(userType: UserType | '' | null) {
  const campus = useNewStudentOrStaffCouponGift();
  const tourist = useNewTouristCouponGift();
  if (!isUserType(userType)) return { coupon: null, couponCode: null, isLoading: false, reload: async () => null };

  const gift = userType === USER_TYPES.STUDENT_OR_STAFF.key ? campus : tourist;
  return {
    coupon: gift.data,
    couponCode: gift.data.couponCode ?? null,
    // The placeholder passes for an answer.
    isLoading: gift.isFetching && !gift.data.couponCode,
    reload: async () => (await gift.refetch()).data,
  };
}
