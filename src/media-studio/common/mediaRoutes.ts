// The router encodes `params`, so an id can't change the route that it is put into.
import type { Href } from 'expo-router';
import { collectionKindOf } from '@/core/media/library/collections';
import type { MediaRunType } from '@/core/media/mediaTypes';
import { goBackOr } from '@/state/goBackOr';

type Subject = { id: string; type: MediaRunType };

export const runRoute = ({ id, type }: Subject): Href => ({
  pathname: '/media/[id]',
  params: { id, type, kind: 'run' },
});

export const itemRoute = ({ id, type }: Subject): Href => ({
  pathname: '/media/[id]',
  params: { id, type, kind: 'item' },
});

export const libraryRoute = (type: MediaRunType): Href => ({ pathname: '/media/library', params: { type } });

export const collectionsRoute = (type: MediaRunType): Href => ({ pathname: '/media/collections', params: { type } });

export const collectionRoute = ({ id, type }: Subject): Href => ({
  pathname: '/media/collection/[id]',
  params: { id, kind: collectionKindOf(type), type },
});

export const backToStudio = () => goBackOr('/studio');
