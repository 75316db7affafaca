import { PortalProvider } from '@gorhom/portal';
import { NavigationContainer } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { dialogSamples } from '@/components/dialogs/gallery';
import { samples } from '@/components/gallery/samples';
import { Text } from '@/components/Text';
import { ToastProvider } from '@/components/toast/ToastProvider';

const ALL = [...samples, ...dialogSamples];

/** Draws one component alone, for pictures. Without a name it lists what there is, for the script that takes them. */
export default function LookPage({ name }: { name: string }) {
  const sample = ALL.find((one) => one.name === name);
  if (!sample) {
    const names = ALL.map(({ name: known, group }) => ({ name: known, group }));
    return <Text testID="look-names">{JSON.stringify(names)}</Text>;
  }
  const { render: Sample } = sample;
  return (
    <QueryClientProvider client={queryClient}>
      <PortalProvider>
        <ToastProvider>
          <NavigationContainer>
            <Sample />
          </NavigationContainer>
        </ToastProvider>
      </PortalProvider>
    </QueryClientProvider>
  );
}
