import { dataFiles } from './cdn.ts';
import { sampleUsers } from './login.ts';
import { sampleSchools } from './school.ts';

/**
 * All that the department knows, in memory and fresh at every start. Endpoints read it when they answer, so a test may
 * change anything here. A new part of the department adds its own data as one more entry.
 */
export function createStore() {
  const schools = sampleSchools();
  return {
    schools,
    users: sampleUsers(schools),
    /** Files of the data CDN by name; a function is called for its content. */
    dataCdn: dataFiles(schools),
  };
}

export type Store = ReturnType<typeof createStore>;
