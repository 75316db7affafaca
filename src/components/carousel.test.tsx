/*
 * Checks when the carousel turns a page, snaps back, moves by itself or hints that it scrolls, and
 * what the introduction's buttons report. `Pager` replaces the scroll view: it writes down where
 * it is told to scroll but never moves, so tests send the offsets themselves. `scrolls` holds
 * those orders and `asked` the indexes that the carousel reports. Faked time makes the limits
 * exact to the millisecond.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type Ref, useImperativeHandle, useState } from 'react';
import { View } from 'react-native';
import Carousel from './Carousel';
import CarouselPage from './CarouselPage';

const scrolls: number[] = [];

function Pager({ ref, children, ...props }: { ref?: Ref<object>; children?: React.ReactNode }) {
  useImperativeHandle(ref, () => ({ scrollTo: ({ x }: { x: number }) => scrolls.push(x) }));
  return (
    <View testID="pager" {...props}>
      {children}
    </View>
  );
}

const asked: number[] = [];
/**
 * Holds the index as a parent would, so a reported change comes back as a prop. The props come
 * last and can replace any default here.
 */
function Cards(props: Partial<React.ComponentProps<typeof Carousel<string>>>) {
  const [index, setIndex] = useState(0);
  return (
    <Carousel
      carouselList={['a', 'b', 'c']}
      carouselItemWidth={300}
      carouselWidth={300}
      currentCarouselItemIndex={index}
      onChangeCurrentCarouselItemIndex={(next) => {
        asked.push(next);
        setIndex(next);
      }}
      ScrollComponent={Pager}
      {...props}
    />
  );
}

const wait = (ms: number) => act(() => jest.advanceTimersByTime(ms));
/**
 * `x` is the absolute offset at which the finger lets go, not the distance dragged.
 */
const swipeTo = (x: number) => {
  fireEvent(screen.getByTestId('pager'), 'scrollBeginDrag');
  fireEvent(screen.getByTestId('pager'), 'scrollEndDrag', { nativeEvent: { contentOffset: { x, y: 0 } } });
};

beforeEach(() => {
  jest.useFakeTimers();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  scrolls.length = 0;
  asked.length = 0;
});

test('a burst of swipes turns one page, a small one snaps back, and past the end nothing happens', () => {
  render(<Cards />);
  swipeTo(100);
  wait(200);
  swipeTo(200);
  // The 300 ms count from the end of the last swipe: the first one, 200 ms earlier, is still
  // waiting and gives way. One millisecond more turns a single page.
  wait(299);
  expect(asked).toEqual([]);
  wait(1);
  expect(asked).toEqual([1]);

  scrolls.length = 0;
  // The second page rests at 300, so 270 is a drag of 30, too short to turn. The pager is sent
  // back to 300 and no index is reported.
  swipeTo(270);
  wait(300);
  expect([scrolls, asked]).toEqual([[300], [1]]);

  swipeTo(600);
  wait(300);
  scrolls.length = 0;
  // From the last page at 600 this drags 90 further, enough for a turn if there were a fourth
  // page.
  swipeTo(690);
  wait(300);
  expect([scrolls, asked]).toEqual([[], [1, 2]]);
});

test('a swipe that begins while the last one settles counts too', () => {
  render(<Cards />);
  const pager = screen.getByTestId('pager');
  swipeTo(200);
  wait(200);
  // The new drag begins 200 ms after the first swipe ended. That swipe still turns to page 1 while
  // the finger is down, so the release at 500 is measured from 300.
  fireEvent(pager, 'scrollBeginDrag');
  wait(400);
  expect(asked).toEqual([1]);
  fireEvent(pager, 'scrollEndDrag', { nativeEvent: { contentOffset: { x: 500, y: 0 } } });
  wait(300);
  expect(asked).toEqual([1, 2]);
});

test('moves on by itself and back to the first, counting from the last change', () => {
  render(<Cards carouselInterval={3000} />);
  wait(2000);
  // This turns the page at 2300 ms, so the next move is due at 5300 ms; counted from the start it
  // would come at 3000 ms.
  swipeTo(200);
  wait(300);
  wait(2900);
  expect(asked).toEqual([1]);
  wait(100);
  wait(3000);
  expect(asked).toEqual([1, 2, 0]);
});

test('hints that it scrolls until the rider has swiped, also when it does not turn pages', () => {
  render(<Cards scrollHintAnimation pageModel={false} />);
  // Leaves out any scrolling done on mounting, so that only the hint is counted.
  scrolls.length = 0;
  wait(1500);
  wait(700);
  expect(scrolls).toEqual([40, 0]);
  wait(800);
  swipeTo(200);
  wait(5000);
  expect([scrolls, asked]).toEqual([[40, 0, 40], []]);
});

test('the controls of an introduction tell on which page they were pressed', () => {
  const calls: unknown[][] = [];
  render(
    <CarouselPage
      carouselList={[{ title: '一' }, { title: '二', bottomButtonContent: '開始' }]}
      showBackOnTheFirstIndex
      onPressTopLeftButton={(index) => calls.push(['back', index])}
      onPressBottomButton={(index) => calls.push(['next', index])}
      onPressTopRightButton={() => calls.push(['skip'])}
    />,
  );
  // The wait matches the 800 ms in which a tracked button takes one press, so that presses in a
  // row all count.
  const press = (name: string) => {
    fireEvent.press(screen.getByRole('button', { name }));
    wait(800);
  };
  expect(screen.queryByText('略過')).toBeNull();
  press('返回');
  press('下一步');
  press('開始');
  press('略過');
  press('返回');
  // The index is that of the page on which the button was pressed, before the page turns. The last
  // press leads back to the first page, where '下一步' shows again.
  expect(calls).toEqual([['back', 0], ['next', 0], ['next', 1], ['skip'], ['back', 1]]);
  expect(screen.getByText('下一步')).toBeOnTheScreen();
});
