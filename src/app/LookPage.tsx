/*
 * Looks a sample up by name and draws it within the providers for queries, portals, toasts and
 * navigation, but without the sockets and the screens of the app. An unknown name gives the list
 * as JSON text.
 */
import { PortalProvider } from '@gorhom/portal';
import { NavigationContainer } from '@react-navigation/native';
import { QueryClientProvider } from '@tanstack/react-query';
import { queryClient } from '@/api/queryClient';
import { Text } from '@/components/Text';
import { ToastProvider } from '@/components/toast/ToastProvider';
import { gallerySamples } from './gallerySamples';

/** Draws one component alone, for pictures. Without a name it lists what there is, for the script that takes them. */
export default function LookPage({ name }: { name: string }) {
  const sample = gallerySamples.find((one) => one.name === name);
  if (!sample) {
    // Picks the two fields that the list needs and leaves out the render function.
    const names = gallerySamples.map(({ name: known, group }) => ({ name: known, group }));
    return <Text testID="look-names">{JSON.stringify(names)}</Text>;
  }
  // The capital letter makes JSX treat it as a component, so it may use hooks of its own.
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
