import { encode } from '../core/http/address';
import { Code } from '../core/http/envelope';

/** A page with what it is handed in its path. What has no value is left out. */
export const matrixAddress = (page: string, parameters: Record<string, Code>): string =>
  Object.entries(parameters)
    .filter(([, value]) => value !== undefined)
    .reduce((address, [name, value]) => `${address};${name}=${encode(value)}`, page);
