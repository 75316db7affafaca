/*
 * Shows how many device changes the rider has used and lets him delete his account. A press on the
 * delete row first runs the check, which ends either in a dialog naming the obstacle or in the
 * question whether he is sure. Only a yes to that question starts the removal. Both steps go
 * through `run`, which shows the loading state and tells the rider of errors.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { BUTTON_ID } from '@/components/buttonId';
import { HintTwoOptionsModal } from '@/components/dialogs/HintTwoOptionsModal';
import { ModalsRenderer } from '@/components/dialogs/ModalsRenderer';
import { useDialogHost } from '@/components/dialogs/useDialogHost';
import { useLoadingWhile } from '@/components/loading/useLoadingModalEvent';
import { SettingsPage, useSettingsHeader } from '@/components/SettingsPage';
import { SettingsRow } from '@/components/SettingsRow';
import { SettingsSection } from '@/components/SettingsSection';
import { Text } from '@/components/Text';
import { tellRider } from '@/components/tellRider';
import { AppConstants } from '@/constants/app';
import { HintType } from '@/constants/hints';
import { ScreenNames } from '@/constants/screenNames';
import { useDeleteUser } from '@/hooks/mutations/mutationHooks';
import { endSession, revokeGoogleAccess } from '@/hooks/queries/session';
import { animationForFade } from '@/navigation/transitions';
import { useAppNavigation } from '@/navigation/useAppNavigation';
import { useMember } from '@/screens/account/useMember';
import { Colors } from '@/styles/colors';
import { Typography } from '@/styles/typography';
import { useDeletionCheck } from './useDeletionCheck';

/**
 * The tip and the counter below take their numbers from the same constants, so the two can't
 * disagree.
 */
const { CHANGE_DEVICE_PERIOD: DAYS, CHANGE_DEVICE_TIMES_DURING_PERIOD: TIMES } = AppConstants;
const TRANSFER_TIP = `為保護帳號安全，您在 ${DAYS} 天內最多可更換裝置登入 ${TIMES} 次，每當您於新裝置登入時，將扣除一次可更換次數。`;
const DELETION_TIP = '刪除帳號後，您將失去目前帳號內的所有資料與咘幣，且此操作不可回復，請審慎確認。';

export function AccountSettingScreen() {
  const { replace } = useAppNavigation();
  // As long as the member has no id, the counter leaves the used number blank and shows only the
  // limit.
  const user = useMember();
  // Holds the notices about obstacles; the question before the deletion is apart from it and hangs
  // on `isAsking`.
  const dialogs = useDialogHost({ when: 'deleteAccount' });
  const findObstacle = useDeletionCheck();
  const { mutateAsync: deleteAccount } = useDeleteUser();
  const [isBusy, setIsBusy] = useState(false);
  const [isAsking, setIsAsking] = useState(false);
  useSettingsHeader({ title: '帳號設定' });
  useLoadingWhile(isBusy);

  // Catches whatever the task throws, so callers may drop the promise with `void`. The loading
  // state ends in `finally`, after a failure too; otherwise it would stay over the screen.
  const run = async (task: () => Promise<void>) => {
    setIsBusy(true);
    try {
      await task();
    } catch (error) {
      tellRider(error);
    } finally {
      setIsBusy(false);
    }
  };

  const check = async () => {
    // Throws when something could not be read. `isAsking` then stays false, and the rider gets the
    // error in place of the question.
    const obstacle = await findObstacle();
    if (obstacle) dialogs.addModal(obstacle);
    else setIsAsking(true);
  };

  const remove = async () => {
    // The order matters: if this throws, nothing below runs, and the rider keeps his session and
    // stays on this screen.
    await deleteAccount();
    // Awaited, so that the session has ended before the register screen appears.
    await endSession();
    // Google may take its time; the rider need not wait for it.
    void revokeGoogleAccess();
    // Replaces this screen instead of stacking on it, so that going back does not lead to the
    // settings of a deleted account.
    replace(ScreenNames.REGISTER_SCREEN, {}, { animation: animationForFade });
  };

  return (
    <>
      <SettingsPage>
        <SettingsSection title="移動帳號設定" tip={TRANSFER_TIP}>
          <View style={styles.transfers}>
            <Text style={styles.caption}>{`近 ${DAYS} 天內已使用次數`}</Text>
            <Text style={styles.count}>
              {user.id ? user.alreadyChangeDeviceTimesDurationPeriod : ''}
              <Text style={styles.limit}>{`/${TIMES}`}</Text>
            </Text>
          </View>
        </SettingsSection>
        <SettingsSection tip={DELETION_TIP}>
          <SettingsRow label="刪除帳號" isDanger id={BUTTON_ID.MAIN.DELETE} onPress={() => void run(check)} />
        </SettingsSection>
      </SettingsPage>
      <ModalsRenderer {...dialogs} />
      <HintTwoOptionsModal
        type={HintType.DELETE_ACCOUNT}
        visible={isAsking}
        onDeleteAccount={() => {
          // The question is closed first, so that it does not stand there together with the
          // loading state, or after an error.
          setIsAsking(false);
          void run(remove);
        }}
        onCancelDeleteAccount={() => setIsAsking(false)}
      />
    </>
  );
}

const styles = StyleSheet.create({
  transfers: { padding: 20, gap: 4, backgroundColor: Colors.WHITE },
  caption: { ...Typography.caption1, color: Colors.TEXT_GRAY_1 },
  count: { ...Typography.title, color: Colors.PRIMARY_2, fontWeight: '700' },
  limit: { ...Typography.text, color: Colors.TEXT_GRAY_1, fontWeight: '400' },
});
