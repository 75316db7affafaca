import { ScreenNames as S } from '@/constants/screenNames';
import { type PlainScreenName, routeTo, type ScreenProps } from './screenParams';
import type { AppNavigation } from './useAppNavigation';

test('the compiler checks what a screen is opened with', () => {
  // Stubs are enough, since the calls matter for their types and not for what they do.
  const { navigate, reset } = { navigate: () => {}, reset: () => {} } as unknown as AppNavigation;
  const fromTable = S.DASHBOARD_SCREEN as PlainScreenName;
  navigate(fromTable);
  navigate(S.EMAIL_VERIFY_SCREEN);
  navigate(S.EMAIL_VERIFY_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
  navigate(S.EMAIL_VERIFY_SCREEN, { isUpdateEmail: true });
  // @ts-expect-error not a boolean
  navigate(S.EMAIL_VERIFY_SCREEN, { isUpdateEmail: 'yes' });
  // @ts-expect-error it takes none
  navigate(S.TERMS_SCREEN, { id: 1 });
  // @ts-expect-error it needs some
  navigate(S.EMAIL_VERIFY_CONFIRM_SCREEN);
  // @ts-expect-error and all of them
  reset({ routes: [routeTo(S.DASHBOARD_SCREEN), routeTo(S.EMAIL_VERIFY_CONFIRM_SCREEN, { email: '' })] });
  // @ts-expect-error by hand as well
  reset({ routes: [{ name: S.EMAIL_VERIFY_CONFIRM_SCREEN }] });
});

test('the compiler asks to look at what a link may have brought', () => {
  const open = { name: S.EMAIL_VERIFY_SCREEN, params: {} } as ScreenProps<'EMAIL_VERIFY_SCREEN'>['route'];
  const closed = { params: { email: 'a@b.tw' } } as ScreenProps<'EMAIL_VERIFY_CONFIRM_SCREEN'>['route'];
  const email: string = closed.params.email;
  // @ts-expect-error a link could have given anything
  const isUpdate: boolean | undefined = open.params?.isUpdateEmail;
  expect([email, isUpdate]).toEqual(['a@b.tw', undefined]);
});

// `toStrictEqual` is needed here: `toEqual` would accept `params: undefined` where the key should
// be absent.
test('a route without parameters has no record of them, as the way back compares routes whole', () => {
  expect(routeTo(S.DASHBOARD_SCREEN)).toStrictEqual({ name: S.DASHBOARD_SCREEN });
  expect(routeTo(S.EMAIL_VERIFY_SCREEN, {})).toStrictEqual({ name: S.EMAIL_VERIFY_SCREEN, params: {} });
});
