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

  /** A page that is sliding away can still be pressed. It must not turn the next one, least of all one that uploads. */
  const turnFrom = (page: number, index: number) => {
    if (page === currentStep && index >= 0 && index < steps.length) setCurrentStep(index);
  };
  const propsOf = (page: number): StepProps => ({
    currentStep,
    onNext: () => turnFrom(page, page + 1),
    onPrev: () => turnFrom(page, page - 1),
    onResetProgress: () => turnFrom(page, 0),
  });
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
          {step(propsOf(index))}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({ step: { height: '100%' } });
