import { QueryClient, QueryClientProvider, useQuery } from '@tanstack/react-query';
import { act, renderHook } from '@testing-library/react';
import { expect, test } from 'vitest';
import { useRefreshByUser } from './useRefreshByUser';

test("a refresh shows from the user's pull until the answer, and not when the data is read again by itself", async () => {
  const answers: PromiseWithResolvers<string>[] = [];
  const read = () => {
    answers.push(Promise.withResolvers<string>());
    return answers.at(-1)!.promise;
  };
  const client = new QueryClient({ defaultOptions: { queries: { retry: false } } });
  const { result } = renderHook(
    () => {
      const list = useQuery({ queryKey: ['list'], queryFn: read });
      return { ...useRefreshByUser(list.refetch), data: list.data };
    },
    { wrapper: ({ children }) => <QueryClientProvider client={client}>{children}</QueryClientProvider> },
  );
  await act(async () => answers[0]!.resolve('first'));

  act(() => void client.invalidateQueries());
  expect(result.current.refreshing).toBe(false);
  await act(async () => answers[1]!.resolve('second'));

  act(() => result.current.onRefresh());
  expect(result.current.refreshing).toBe(true);
  await act(async () => answers[2]!.reject(new Error('offline')));
  expect(result.current).toMatchObject({ refreshing: false, data: 'second' });
});
