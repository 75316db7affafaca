/*
 * Runs the form step of a pass application, from loading what it depends on to showing how it
 * ended. useApplicationSources gathers the account data, the form itself lives in a shared store,
 * and applicationOf turns both into a request that useSendApplication sends. The store lets the
 * form outlast the trips to the picture screens, which replace this one; an uploaded picture comes
 * back through the route params and is merged on arrival. Without a kind of pass in the store the
 * screen leads back to the start of the flow.
 */
import { useEffect, useState } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { LoadFailed } from '@/components/LoadFailed';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { useStepHeader } from '@/components/StepPage';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { ScreenNames as S } from '@/constants/screenNames';
import { usePassportSchools, useRavoOptions } from '@/hooks/queries/queryHooks';
import { usePassports, useUserProfile } from '@/hooks/queries/userQueryHooks';
import type { ApplyPassportFields as Fields, PassportPictureKey } from '@/models/applyPassportForm';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useApplyPassportFormStore } from '@/stores/useApplyPassportFormStore';
import { useUserStore } from '@/stores/userStore';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useApplyPassportRedirectHandler } from '../useApplyPassportRedirectHandler';
import { ApplyPassportFields } from './ApplyPassportFields';
import { applicationOf, schoolNamesFor } from './application';
import { SuccessfulApplyPassportModal } from './SuccessfulApplyPassportModal';
import { useSendApplication } from './useSendApplication';

/**
 * Declaration merging adds this screen's params to the shared ScreenParams, which is what gives
 * route.params its type below.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    APPLY_PASSPORT_FORM_SCREEN: {
      from?: 'UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN';
      /** The picture that was uploaded there. */
      payload?: Partial<Fields>;
    };
  }
}

/** All that an application needs of the service. */
function useApplicationSources() {
  const user = useUserStore((state) => state.user);
  const profile = useUserProfile(user.auth.accountId);
  const passports = usePassports();
  // Left out of the sources below on purpose of the flow: if the schools cannot be read, the form
  // still shows, with an empty list of schools to pick from.
  const schools = usePassportSchools();
  // The settings hide their failure: no row at all is one.
  const settings = useRavoOptions((rows) => rows.length > 0);
  // What counts is whether data is there, not whether the last read succeeded, so a failed refresh
  // of something already known does not take the form away.
  const sources = [
    { read: profile, isKnown: Boolean(profile.data) },
    { read: passports, isKnown: Boolean(passports.data) },
    { read: settings, isKnown: settings.data },
  ];
  // Loading and failure are judged by the reads in this list alone. With the profile known and the
  // passes still being fetched, it holds just the passes and isLoading is true; if that fetch ends
  // without data, isLoading turns false while isMissing stays true, and the screen offers a retry.
  const missing = sources.flatMap(({ read, isKnown }) => (isKnown ? [] : [read]));
  return {
    user,
    passports: passports.data ?? [],
    schools: schools.data,
    isLoading: missing.some(({ isFetching }) => isFetching),
    isMissing: missing.length > 0,
    // Reads that already have data are not repeated.
    retry: () => {
      for (const read of missing) void read.refetch();
    },
  };
}

export function ApplyPassportFormScreen({ route }: ScreenProps<'APPLY_PASSPORT_FORM_SCREEN'>) {
  const { replace } = useAppNavigation();
  const { applyPassportForm: form, setApplyPassportForm } = useApplyPassportFormStore();
  const { handleApplyPassportSuccess } = useApplyPassportRedirectHandler();
  const { user, passports, schools, isLoading, isMissing, retry } = useApplicationSources();
  const { send, isSending, outcome } = useSendApplication(user);
  // One indicator serves both waits, for the sources and for the sending.
  useLoadingWhile(isLoading || isSending, 'HANDLING');
  useStepHeader(() => replace(S.APPLY_PASSPORT_SCREEN));

  const { passportType } = form;
  // No link can open the screen with the name of that other one.
  const [picture] = useState(() =>
    route.params?.from === S.UPLOAD_APPLY_PASSPORT_PICTURE_SCREEN ? (route.params.payload as Partial<Fields>) : null,
  );
  // The picture is taken from the params once, by the state initializer, so later edits of the
  // form do not merge it again over newer values. The redirect stays out of the route history, as
  // going back to a form without a kind would just redirect again.
  useEffect(() => {
    if (!passportType) replace(S.APPLY_PASSPORT_SCREEN, {}, { ignoreAddCurrentPageToRouteHistory: true });
    else if (picture) setApplyPassportForm(picture);
  }, [passportType, picture, replace, setApplyPassportForm]);
  // Has to stay below the hooks, which React needs to run in the same order on each render. It
  // also narrows passportType to a real kind for the code that follows.
  if (!passportType) return null;

  // A picture that is already held is displayed first; otherwise the camera screen opens directly.
  const openPicture = (pictureType: PassportPictureKey) => {
    const held = form[pictureType];
    if (!held) return replace(S.TAKE_APPLY_PICTURE_SCREEN, { pictureType });
    replace(S.DISPLAY_APPLY_PASSPORT_PICTURE_SCREEN, {
      screenType: 'SHOW',
      pictureType,
      pictureData: held.pictureData,
    });
  };

  // While loading nothing is drawn here, since useLoadingWhile already signals the wait.
  if (isMissing) return isLoading ? null : <LoadFailed onRetry={retry} />;
  // Decides both whether the button is enabled and what is sent, so the two cannot disagree. It
  // gives null without an account id, without a matching pass or with an incomplete form. The id
  // is compared with null, so an id of 0 would count.
  const prepare = () => (user.id === null ? null : applicationOf(form, { accountId: user.id, passports }));
  // Built again at the press rather than kept from the render, because the request contains a
  // start time taken from the clock.
  const submit = () => {
    const application = prepare();
    if (application) void send(form, application);
  };
  return (
    <ScrollView style={styles.page} contentContainerStyle={styles.content}>
      <Text role="heading" style={styles.title}>
        申請資料
      </Text>
      <ApplyPassportFields
        schoolNames={schoolNamesFor(passportType, schools ?? {}, passports)}
        onHandleApplyPicture={openPicture}
      />
      <TrackedButton
        render={PrimaryButton}
        id={BUTTON_ID.MAIN.CONFIRM}
        title="送出"
        width="100%"
        disabled={!prepare() || isSending}
        onPress={submit}
      />
      <SuccessfulApplyPassportModal outcome={outcome} onConfirm={handleApplyPassportSuccess} />
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  content: { width: '90%', alignSelf: 'center', gap: 16, paddingTop: 8, paddingBottom: 24 + HOME_BAR_HEIGHT },
  title: { ...Typography.title1, color: Colors.PRIMARY_2, fontWeight: '700', textAlign: 'center' },
});
