import { fireEvent, screen, waitFor, within } from '@testing-library/react';
import { expect, test, vi } from 'vitest';
import { galleryApi } from '@/api/media/storageClients';
import { queryClient } from '@/api/queryClient';
import { useCardSurface } from '@/media-studio/common/useCardSurface';
import { renderWithProviders } from '@/testing/renderWithProviders';
import { signedInPortal } from '@/testing/signedInPortal';
import { MediaCollectionRoute } from './MediaCollectionRoute';

const route = vi.hoisted(() => ({ id: '', kind: 'gallery' }));
vi.mock('expo-router', () => ({
  default: { router: {}, useLocalSearchParams: () => route, useNavigation: () => ({}) },
}));
// Each row asks for its surface when it renders, so the calls count the rows.
vi.mock('@/media-studio/common/useCardSurface', { spy: true });

const settled = () => waitFor(() => expect(queryClient.isFetching()).toBe(0));

test('a move renders no more rows than change, quick ones add up, and a refused one works when repeated', async () => {
  const { control } = await signedInPortal({ seed: 'empty' });
  const images = control.media.addItems(
    'image',
    Array.from({ length: 9 }, (_, index) => ({ prompt: `Picture ${index}` })),
  );
  const gallery = await galleryApi.createGallery({ name: 'Many' });
  route.id = String(gallery?.gallery_id);
  for (const image_id of images) await galleryApi.addGalleryItem(route.id, { image_id });
  renderWithProviders(<MediaCollectionRoute />, { queryClient });
  await waitFor(() => expect(screen.getAllByRole('group')).toHaveLength(9));
  const titles = () => screen.getAllByRole('group').map((row) => row.getAttribute('aria-label'));
  const [first, , third] = titles();

  vi.mocked(useCardSurface).mockClear();
  const moveUp = within(screen.getAllByRole('group')[2]!).getByRole('button', { name: 'Move up' });
  fireEvent.click(moveUp);
  await waitFor(() => expect(titles()[1]).toBe(third));
  await settled();
  expect(vi.mocked(useCardSurface).mock.calls.length).toBeLessThanOrEqual(4);

  fireEvent.click(moveUp);
  await waitFor(() => expect(titles().slice(0, 2)).toEqual([third, first]));
  await settled();

  const [added] = control.media.addItems('image', [{ prompt: 'From elsewhere' }]);
  await galleryApi.addGalleryItem(route.id, { image_id: added });
  const moveBack = within(screen.getAllByRole('group')[1]!).getByRole('button', { name: 'Move up' });
  fireEvent.click(moveBack);
  await waitFor(() => expect(titles()).toContain('From elsewhere'));
  fireEvent.click(moveBack);
  await waitFor(() => expect(titles().slice(0, 2)).toEqual([first, third]));
  await settled();
});
