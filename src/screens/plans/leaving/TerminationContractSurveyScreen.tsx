/*
 * Asks a leaving rider for one reason, posts it, and only then starts what the request asks for.
 * The exported screen waits for the plan facts and mounts Survey once there is a plan that runs or
 * is pausing. Survey keeps the chosen key and the free text in its own state, and gives the
 * answers both to useSurvey, which posts them, and to useHandleUserContract, which acts on the
 * request. The order matters: a failed post stops the rider on this page, while a failed
 * consequence can be tried again without posting the same answer twice.
 */
import { useEffect, useRef, useState } from 'react';
import { Image, ImageBackground, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { CustomKeyboardAvoidingView } from '@/components/CustomKeyboardAvoidingView';
import { computeImageScaleHeight } from '@/components/imageSize';
import { LoadFailed } from '@/components/LoadFailed';
import { PrimaryButton } from '@/components/PrimaryButton';
import { HEADER_MARGIN_TOP, HOME_BAR_HEIGHT } from '@/components/ScreenHeader';
import { SubjectGate } from '@/components/SubjectGate';
import { Text } from '@/components/Text';
import { TrackedButton } from '@/components/TrackedButton';
import { tellRider } from '@/components/tellRider';
import { ScreenNames as S } from '@/constants/screenNames';
import { useSubmitTerminationContractSurvey } from '@/hooks/mutations/machineContractMutationHooks';
import { useNextPeriodFacts } from '@/hooks/plan/useNextPeriodFacts';
import { isAwaited } from '@/hooks/queries/locations';
import { useRavoOptions, useTerminationContractSurvey } from '@/hooks/queries/queryHooks';
import { useRentalLogs } from '@/hooks/queries/userQueryHooks';
import type { LeavingRequest } from '@/models/plan/leaving';
import type { SurveyQuestion } from '@/models/records/option';
import type { ScreenProps } from '@/navigation/screenParams';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { selector, useRidePlanStore } from '@/stores/ridePlanStore';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import selected from '@/styles/images/Radio/selected.png';
import unselected from '@/styles/images/Radio/unselected.png';
import background from '@/styles/images/TerminationContract/survey_background.png';
import mascot from '@/styles/images/tumbix_break_3x.png';
import { Shadows } from '@/styles/shadows';
import { SIDE_MARGIN } from '@/styles/space';
import { Typography } from '@/styles/typography';
import { UnfinishedNotice } from '../UnfinishedNotice';
import { DescriptionBox } from './DescriptionBox';
import { useHandleUserContract } from './useHandleUserContract';

/**
 * Merges this route into the shared ScreenParams interface, so that ScreenProps and push know its
 * params as a LeavingRequest.
 */
declare module '@/navigation/screenParams' {
  interface ScreenParams {
    TERMINATION_CONTRACT_SURVEY_SCREEN: LeavingRequest;
  }
}

const SURVEY_BACKGROUND_IMAGE_SCALE = { width: 375, height: 300 };
/**
 * Used twice with opposite signs: as bottom padding of the picture and as negative top margin of
 * the panel. The white panel slides over the picture by this much without covering the headline,
 * so both must change together.
 */
const PANEL_OVERLAP = 40;
/**
 * The footer is positioned absolutely and takes no room in the list. This much bottom padding lets
 * the last question scroll clear of it.
 */
const FOOTER_HEIGHT = 120;

/**
 * Maps a question's key to whether it is chosen. It holds at most one key, because each choice
 * replaces the whole record.
 */
type Answers = Record<string, boolean>;

/** Of which contract the answer tells. */
function surveyedContractId({ cancelUserContractAutoRenew, ...request }: LeavingRequest) {
  // Read at the moment of posting and not through a subscription, so the id is that of the plan as
  // it stands then.
  const plan = useRidePlanStore.getState();
  // Cancelling the renewal concerns the running contract and wins over the other flags when
  // several are set.
  if (cancelUserContractAutoRenew) return plan.runningUserContract?.id ?? null;
  const isEnding = request.terminationUserContract || request.refundUserContract;
  // A request that neither ends nor refunds gives false here, and a missing id gives an empty
  // value; both become null, so the survey is then posted without a contract.
  return (isEnding && selector.activatedUserContractId(plan)) || null;
}

/** Posts an answer once: what follows may have to be tried again. */
function useSurvey(request: LeavingRequest) {
  const { mutateAsync, isLoading } = useSubmitTerminationContractSurvey();
  // The last answer that was posted, as text. A ref keeps it between renders without causing one;
  // it is gone when the page unmounts, so a new visit can post again.
  const posted = useRef('');
  const post = async (questions: Answers, description: string | null) => {
    const survey = { questions, description };
    const text = JSON.stringify(survey);
    // The text covers the reason and the description. Pressing again with both unchanged posts
    // nothing, whereas a changed word or another reason is posted as a new answer.
    if (posted.current === text) return;
    await mutateAsync({ userContractId: surveyedContractId(request), survey });
    // Set only after the service has accepted the answer. If it were set before the await, a
    // failed post would count as done and the next press would skip it.
    posted.current = text;
  };
  return { post, isLoading };
}

type QuestionProps = { question: SurveyQuestion; isChosen: boolean; onPress: () => void };

/**
 * One row of the radio group. It keeps no state: the parent decides what is chosen, and the role
 * with aria-checked tells screen readers what the picture shows.
 */
const Question = ({ question: { key, text }, isChosen, onPress }: QuestionProps) => (
  <TrackedButton
    id={BUTTON_ID.MAIN.SELECT(key)}
    accessibilityRole="radio"
    aria-checked={isChosen}
    hitSlop={0}
    style={styles.question}
    onPress={onPress}
  >
    <Image source={isChosen ? selected : unselected} style={styles.radio} />
    <Text style={styles.questionText}>{text}</Text>
  </TrackedButton>
);

function Survey({ request }: { request: LeavingRequest }) {
  const { push } = useAppNavigation();
  const { width } = useWindowDimensions();
  const options = useRavoOptions();
  const { data: questions } = useTerminationContractSurvey();
  const rentalLogs = useRentalLogs();
  const [answers, setAnswers] = useState<Answers>({});
  const [description, setDescription] = useState<string | null>(null);
  const survey = useSurvey(request);
  const { handleUserContract, isLoading, onRetry, notice } = useHandleUserContract(request, answers);
  const list = useRef<ScrollView>(null);

  // What follows tells the rider of their rides.
  const { refetch: reloadRides } = rentalLogs;
  // Runs on mount, and again only if the refetch function itself changes.
  useEffect(() => {
    void reloadRides();
  }, [reloadRides]);

  // Tells an empty list that is still loading from one that stays empty; only the latter shows the
  // failure card with its retry.
  const areQuestionsAwaited = isAwaited(options);
  // The reload of the rides counts too, so the button waits after opening until they are in.
  // Counting the post and the handling keeps a second press from starting while the first is under
  // way.
  const isBusy = rentalLogs.isFetching || survey.isLoading || areQuestionsAwaited || isLoading;
  // A reason that was tapped twice leaves its key with false, so the values are checked and not
  // the number of keys.
  const isAnswered = Object.values(answers).some(Boolean);

  const choose = (key: string) => {
    // Tapping "a" gives { a: true }, tapping it again { a: false }, and tapping "b" then { b: true
    // }: one reason at a time, which can also be withdrawn.
    setAnswers(answers[key] ? { [key]: false } : { [key]: true });
    // The text belongs to the reason it was written under, so it does not move on to another.
    setDescription(null);
  };
  const close = () => {
    // The plan is looked up at the press. Without an activated plan isOldPlan is undefined, and
    // the rider goes to the screen for altering the next plan.
    const { activatedUserRidePlan } = useRidePlanStore.getState();
    const isOldPlan = activatedUserRidePlan?.ridePlan.isDeprecatedRidePlan;
    const target = isOldPlan ? S.MANAGE_PLAN_QUALIFICATION_SCREEN : S.ALTER_NEXT_RIDE_PLAN_SCREEN;
    push(target, {}, { ignoreAddCurrentPageToRouteHistory: true });
  };
  const confirm = async () => {
    try {
      await survey.post(answers, description);
    } catch (error) {
      tellRider(error);
      // Without this return the contract would be handled although the answer was not posted. The
      // chosen reason stays, so the rider can press again.
      return;
    }
    await handleUserContract();
  };

  return (
    <CustomKeyboardAvoidingView style={styles.page}>
      <ScrollView ref={list} keyboardShouldPersistTaps="handled" contentContainerStyle={styles.list}>
        <ImageBackground
          source={background}
          style={[styles.picture, computeImageScaleHeight(SURVEY_BACKGROUND_IMAGE_SCALE, width)]}
        >
          <TrackedButton
            id={BUTTON_ID.MAIN.GO_BACK}
            accessibilityLabel="關閉"
            hitSlop={0}
            style={styles.close}
            onPress={close}
          >
            <Image source={closeIcon} style={styles.closeIcon} />
          </TrackedButton>
          <View style={styles.headline}>
            <View style={styles.words}>
              <Text role="heading" style={styles.title}>
                為什麼想終止訂閱？
              </Text>
              <Text style={styles.subtitle}>我們會利用此回饋來改善 ravo</Text>
            </View>
            <Image source={mascot} style={styles.mascot} />
          </View>
        </ImageBackground>
        <View style={styles.panel}>
          {!areQuestionsAwaited && questions.length === 0 && (
            <LoadFailed fit="card" what="問卷" onRetry={() => void options.refetch()} />
          )}
          <View role="radiogroup">
            {questions.map((question) => (
              <View key={question.id}>
                <Question question={question} isChosen={!!answers[question.key]} onPress={() => choose(question.key)} />
                {answers[question.key] && <DescriptionBox value={description} onChange={setDescription} list={list} />}
              </View>
            ))}
          </View>
          {onRetry && <LoadFailed fit="card" what="違約金" onRetry={onRetry} />}
        </View>
      </ScrollView>
      <UnfinishedNotice text={notice} />
      <View style={styles.footer}>
        <TrackedButton
          render={PrimaryButton}
          id={BUTTON_ID.MAIN.CONFIRM}
          title={isBusy ? '等待中' : '繼續'}
          width="90%"
          disabled={isBusy || !isAnswered || !!onRetry}
          onPress={confirm}
        />
      </View>
    </CustomKeyboardAvoidingView>
  );
}

/** Asks riders who leave for their reason, then leads them to what they have asked for, or to an offer to stay. */
export function TerminationContractSurveyScreen({
  route: { params },
}: ScreenProps<'TERMINATION_CONTRACT_SURVEY_SCREEN'>) {
  const { facts, onRetry } = useNextPeriodFacts();
  // Facts that are not there yet pass through as they are, while known facts with neither a
  // running nor a pausing plan become null. The gate thus gets a subject only when there is
  // something to leave.
  const hasPlan = facts && (facts.running || facts.isPausing ? facts : null);
  return (
    <SubjectGate subject={hasPlan} onRetry={onRetry}>
      {() => <Survey request={(params ?? {}) as LeavingRequest} />}
    </SubjectGate>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.WHITE },
  list: { paddingBottom: FOOTER_HEIGHT },
  picture: { paddingTop: HEADER_MARGIN_TOP + 8, paddingBottom: PANEL_OVERLAP },
  close: { alignSelf: 'flex-start', marginLeft: 13, padding: 7 },
  closeIcon: { width: 30, height: 30 },
  headline: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: SIDE_MARGIN },
  words: { flex: 1, gap: 8 },
  title: {
    ...Typography.title2,
    color: Colors.PRIMARY_2,
    fontWeight: '700',
    ...({ textWrap: 'balance' } as object),
  },
  subtitle: { ...Typography.caption1, color: Colors.PRIMARY_2 },
  mascot: { width: 76, height: 82 },
  panel: {
    gap: 12,
    marginTop: -PANEL_OVERLAP,
    paddingHorizontal: SIDE_MARGIN,
    paddingTop: 20,
    borderTopLeftRadius: 15,
    borderTopRightRadius: 15,
    backgroundColor: Colors.WHITE,
  },
  question: { flexDirection: 'row', alignItems: 'center', gap: 12, minHeight: 52 },
  radio: { width: 23, height: 23 },
  questionText: { ...Typography.text, flex: 1, color: Colors.TEXT_BLACK },
  footer: {
    position: 'absolute',
    bottom: 0,
    width: '100%',
    alignItems: 'center',
    paddingTop: 16,
    paddingBottom: Math.max(24, HOME_BAR_HEIGHT),
    backgroundColor: Colors.WHITE,
    ...Shadows.AT_BOTTOM,
  },
});
