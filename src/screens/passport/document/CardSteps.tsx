import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import ScreenHeader from '@/components/ScreenHeader';
import { Text } from '@/components/Text';
import type { Photo } from '@/platform/camera.types';
import { Colors } from '@/styles/colors';
import closeIcon from '@/styles/images/icon_30px_close_3x.png';
import { Typography } from '@/styles/typography';
import { DocumentCamera } from './DocumentCamera';
import { DocumentPreview } from './DocumentPreview';
import { officialCard } from './documentLooks';

type PageProps = { title: string; progress?: string; onClose: () => void };

function CardPage({ title, progress = '', onClose, children }: PageProps & { children: ReactNode }) {
  return (
    <View style={styles.page}>
      <ScreenHeader
        title={
          <Text role="heading" numberOfLines={2} style={styles.title}>
            {`拍攝${title}${progress}`}
          </Text>
        }
        goBack={onClose}
        goBackIconSource={closeIcon}
        shadowShown={false}
        ignoreDeviceMarginTop
      />
      {children}
    </View>
  );
}

/** Photographs one side of an identity card or a licence, on a page of a sheet. */
export const CardPictureCamera = ({ onPhotoTaken, ...page }: PageProps & { onPhotoTaken: (photo: Photo) => void }) => (
  <CardPage {...page}>
    <DocumentCamera look={officialCard(page.title)} onPhotoTaken={onPhotoTaken} />
  </CardPage>
);

type PreviewProps = PageProps & {
  photo: Photo | null | undefined;
  nextButtonText?: string;
  onNext: () => void;
  onPrev: () => void;
};

/** The photo that was taken there. Nothing as long as there is none. */
export function PreviewCardPhoto({ photo, nextButtonText, onNext, onPrev, ...page }: PreviewProps) {
  if (!photo?.path) return null;
  return (
    <CardPage {...page}>
      <DocumentPreview
        look={officialCard(page.title)}
        photo={photo}
        nextTitle={nextButtonText}
        onNext={onNext}
        onAgain={onPrev}
      />
    </CardPage>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, backgroundColor: Colors.BLACK },
  // Wider than a header gives its titles: only the icon stands beside it.
  title: { ...Typography.content, width: 204, color: Colors.TEXT_BLACK, textAlign: 'center' },
});
