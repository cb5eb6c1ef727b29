/** What the sample pages show. */
export const SAMPLES = [
  { group: 'Group 1', person: 'Tamizhselvan K', form: 'Mask Making', active: 40 },
  { group: 'Group 2', person: 'Ponni M', form: 'Folk Dance', active: 39 },
  { group: 'Group 3', person: 'Ilango R', form: 'Drawing', active: 34 },
  { group: 'Group 4', person: 'Kuyili S', form: 'Theatre', active: 20 },
] as const;

/**
 * The value 'dance' occurs twice, so a loop over these names needs the index, not the name, as its
 * unique key.
 */
export const PICTURES = ['mask', 'dance', 'paint', 'dance', 'drum', 'clay'] as const;
