import { Code, Row, sameCode } from '../../core/http/envelope';
import { Lists, Options } from '../../core/questions/question';
import { byLabel, optionsOf } from './options';
import { PlacesService } from './places.service';

const NOT_OFFERED = 1078;

/** The place lists of the newer surveys, which go by the department's codes. Their file is read once, for all of them. */
export function codedPlaces(places: PlacesService) {
  let reading: Promise<Row | undefined> | undefined;
  const optionsIn = async (list: string, label: string, value: string): Promise<Options | undefined> => {
    const file = await (reading ??= places.masterFile());
    if (!file) reading = undefined;
    return file && optionsOf(file[list] ?? [], label, value);
  };
  /** Without a place above it, a list is empty. */
  const within = (read: (place: Code) => Promise<Options | undefined>) => (place: Code) => (place ? read(place) : []);
  return {
    countries: async () =>
      (await optionsIn('country', 'country_name', 'country_code'))?.filter(
        ({ value }) => !sameCode(value, NOT_OFFERED),
      ),
    states: () => optionsIn('state', 'state_name', 'state_code'),
    districts: async () => {
      const districts = await optionsIn('district', 'district_name', 'disid');
      return districts && byLabel(districts);
    },
    blocks: within((district) => places.blocks(district)),
    schools: within((block) => places.schools(block)),
    schoolsWithUdise: within((block) => places.schoolsWithUdise(block)),
  } satisfies Lists;
}
