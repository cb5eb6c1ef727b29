import { attendanceData } from './attendance.ts';
import { dataFiles, resourceFiles } from './cdn.ts';
import { coreData } from './core.ts';
import { storedFiles } from './files.ts';
import { sampleUsers } from './login.ts';
import { sampleSchools } from './school.ts';
import { versionData } from './version.ts';

/**
 * All that the department knows, in memory and fresh at every start. Endpoints read it when they answer, so a test may
 * change anything here. A new part of the department adds its own data.
 */
export function createStore() {
  const schools = sampleSchools();
  return {
    schools,
    users: sampleUsers(schools),
    /** Files of the CDNs by name; a function is called for its content. */
    dataCdn: dataFiles(schools),
    resourceCdn: resourceFiles(schools),
    files: storedFiles(),
    ...versionData(),
    ...coreData(),
    ...attendanceData(),
  };
}

export type Store = ReturnType<typeof createStore>;
