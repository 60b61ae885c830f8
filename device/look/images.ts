import { type Image, loadImage } from '@napi-rs/canvas';
import { type NativeView, viewsIn } from '../layout/tree.ts';
import { svgMarkup } from './svgMarkup.ts';

const images = new Map<string, Image | undefined>();

/** What identifies the image of a view, if it is one: a drawing's markup, or a picture's address. */
function keyOf(view: NativeView): string | undefined {
  if (view.type.startsWith('RNSVGSvgView')) return svgMarkup(view);
  if (view.type !== 'ExpoImage' && view.type !== 'Image') return undefined;
  const [source] = [view.props.source].flat();
  return typeof source === 'string' ? source : source?.uri;
}

async function read(key: string, view: NativeView): Promise<Buffer | string> {
  if (key.startsWith('<svg')) return Buffer.from(key);
  if (!key.startsWith('http')) return key.replace('file://', '');
  const answer = await fetch(key, { headers: { ...view.props.source.headers } });
  return Buffer.from(await answer.arrayBuffer());
}

/** Loads what the view and those inside it show. What can't be loaded stays out, as on a phone. */
export async function loadImages(layer: NativeView): Promise<void> {
  for (const view of viewsIn(layer)) {
    const key = keyOf(view);
    if (key === undefined || images.has(key)) continue;
    const image = await read(key, view)
      .then((data) => loadImage(data))
      .catch(() => undefined);
    images.set(key, image);
  }
}

export const imageOf = (view: NativeView): Image | undefined => images.get(keyOf(view) ?? '');
