import { StyleSheet, View } from 'react-native';
import { ConfirmModal } from '@/components/dialogs/ConfirmModal';
import { Text } from '@/components/Text';
import { Colors } from '@/styles/colors';
import illustration from '@/styles/images/Modal/illustration_download.png';

const banner = { bannerImage: illustration };

/** Asks for the download without which the rider can't go on. */
export function DownloadConfirmModal({ visible = false, onPress }: { visible?: boolean; onPress: () => void }) {
  return (
    <ConfirmModal
      visible={visible}
      onPress={onPress}
      bannerConfig={banner}
      noticeContent="目前有更新檔，建議您下載讓體驗更加順暢。"
      buttonContent="下載"
    />
  );
}

export function DownloadModal({ visible = false, downloadProgress = 0 }) {
  const percent = Math.ceil(downloadProgress || 0);
  return (
    <ConfirmModal
      visible={visible}
      bannerConfig={banner}
      hasButton={false}
      noticeContent={
        <>
          <Text style={styles.text}>下載中</Text>
          <Text style={styles.text}>{percent} %</Text>
          <View style={styles.track}>
            <View style={[styles.loaded, { width: `${Math.min(percent, 100)}%` }]} />
          </View>
        </>
      }
    />
  );
}

const styles = StyleSheet.create({
  text: { color: Colors.PRIMARY_2, fontSize: 16, textAlign: 'center' },
  track: {
    alignSelf: 'stretch',
    height: 8,
    marginVertical: 16,
    borderRadius: 4,
    backgroundColor: Colors.PRIMARY_1_OPACITY40,
    overflow: 'hidden',
  },
  loaded: { height: 8, backgroundColor: Colors.PRIMARY_1 },
});
