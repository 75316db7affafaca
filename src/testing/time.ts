import './cleanUp';
import { act } from '@testing-library/react-native';

/** What is ready happens, and everybody has rendered it. */
export const settle = () => act(async () => {});

/** With jest's own clock: lets time go by. */
export const pass = (ms = 0) => act(() => jest.advanceTimersByTimeAsync(ms));
