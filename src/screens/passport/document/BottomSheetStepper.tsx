import { type ReactNode, useEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';
import { prefersReducedMotion } from '@/platform/motion';

type StepProps = { currentStep: number; onNext: () => void; onPrev: () => void; onResetProgress: () => void };

/** What one page shows. All are there at once: a page that works, such as a camera, looks whether it is the current one. */
export type Step = (props: StepProps) => ReactNode;

/** Pages side by side, each as wide as the window. Only the steps themselves turn them. */
export function BottomSheetStepper({ steps }: { steps: readonly Step[] }) {
  const { width } = useWindowDimensions();
  const pager = useRef<ScrollView>(null);
  const [currentStep, setCurrentStep] = useState(0);

  useEffect(() => {
    pager.current?.scrollTo({ x: currentStep * width, animated: !prefersReducedMotion() });
  }, [currentStep, width]);

  const goToStep = (index: number) => {
    if (index >= 0 && index < steps.length) setCurrentStep(index);
  };
  const props: StepProps = {
    currentStep,
    onNext: () => goToStep(currentStep + 1),
    onPrev: () => goToStep(currentStep - 1),
    onResetProgress: () => goToStep(0),
  };
  return (
    <ScrollView
      ref={pager}
      horizontal
      pagingEnabled
      scrollEnabled={false}
      showsHorizontalScrollIndicator={false}
      contentContainerStyle={{ width: width * steps.length }}
    >
      {steps.map((step, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: they never change places
          key={index}
          aria-hidden={index !== currentStep}
          importantForAccessibility={index === currentStep ? 'auto' : 'no-hide-descendants'}
          style={[styles.step, { width }]}
        >
          {step(props)}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ step: { height: '100%' } });
