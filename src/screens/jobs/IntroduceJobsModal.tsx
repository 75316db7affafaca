/*
 * Shows a welcome dialog once the phone's record says that the rider has not been greeted yet. The
 * dialog starts hidden and waits for that read, so a returning rider never sees it flash up.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { ConfirmModal } from '@/components/dialogs/ConfirmModal';
import { ModalText } from '@/components/ModalText';
import banner from '@/styles/images/Jobs/introduction_banner.png';
import { JobRecordEvent } from './jobRecordEvent';

/** Greets the rider at the first visit from this phone. */
export function IntroduceJobsModal() {
  const [isVisible, setIsVisible] = useState(false);
  useEffect(() => {
    JobRecordEvent.getIsIntroducedJobs().then(
      (isIntroduced) => {
        // The greeting is recorded as soon as the read ends, not when the button is pressed. A
        // rider who leaves with the dialog still open is therefore not greeted again.
        setIsVisible(!isIntroduced);
        JobRecordEvent.recordIntroducedJobs();
      },
      () => {
        // A phone that can't tell greets nobody rather than at every visit.
      },
    );
  }, []);

  return (
    <ConfirmModal
      type="INTRODUCE_JOBS"
      visible={isVisible}
      customModalHeight={390}
      bannerConfig={{ bannerImage: banner }}
      noticeContent={
        <View style={styles.texts}>
          <ModalText content="ravo 找工作" customStyles={[styles.line, styles.title]} />
          <ModalText content="探索離你最近的職缺" customStyles={styles.line} />
          <ModalText content="即時更新的工作機會等你發掘！" customStyles={styles.line} />
        </View>
      }
      buttonContent="立即探索"
      onPress={() => setIsVisible(false)}
    />
  );
}

const styles = StyleSheet.create({
  texts: { marginBottom: 30 },
  line: { marginBottom: 4 },
  title: { fontWeight: '700' },
});
