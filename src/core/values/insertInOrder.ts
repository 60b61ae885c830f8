/** Adds items to a list, each in front of the first one that has a later place. */
export function insertInOrder<Item>(list: Item[], added: Item[], placeOf: (item: Item) => number): Item[] {
  return added.reduce((items, item) => {
    const next = items.findIndex((other) => placeOf(other) > placeOf(item));
    return next < 0 ? [...items, item] : [...items.slice(0, next), item, ...items.slice(next)];
  }, list);
}
