import { counted } from '../../core/questions/question';

export const CLASSES = counted('I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI', 'XII');

export const COMMUNITIES = counted('SC', 'ST ', 'MBC', 'BC', 'BC-M', 'OC');

export const RELIGIONS = counted('Hindu', 'Christian ', 'Muslim', 'Others');

export const DISABILITIES = counted(
  'Acid Attack victims',
  'Autism',
  'Cerebral Palsy',
  'Chronic Neurological conditsions',
  'Dwarfism',
  'Hearing Impairment',
  'Hemophilia',
  'Intellectual Disability',
  'Leprosy Cured',
  'Locomotor Impairment/Handicap',
  'Mental Illness',
  'Multiple disability',
  'Multiple Sclerosis',
  'Muscular dystrophy',
  'Parkinsons disease',
  'Sickle cell disease',
  'Specific Learning disability',
  'Speech Impairment',
  'Thalassemia',
  'Visual Impairment (Blindness)',
  'Visual Impairment (Low-vision)',
  'Others',
);
