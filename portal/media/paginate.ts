import { Refusal } from '../http/reply.ts';

/** The page of a list that the address asks for with `page` (from 1) and `limit`. */
export function paginate<T>(records: T[], { searchParams }: URL): T[] {
  const page = Number(searchParams.get('page') ?? 1);
  const limit = Number(searchParams.get('limit') ?? 20);
  if (![page, limit].every((value) => Number.isInteger(value) && value >= 1)) {
    throw new Refusal(400, '"page" and "limit" must be whole numbers from 1');
  }
  return records.slice((page - 1) * limit, page * limit);
}
