import { Row } from '../../core/http/envelope';

const options = (labels: readonly string[], isNumbered = true) =>
  labels.map((label, index) => ({ label, value: isNumbered ? index + 1 : label }));

const CLASSES = options(['1', '2', '3', '4', '5', '6', '7', '8'], false);
const SECTIONS = options(['A', 'A1', 'B', 'B1', 'C']);
const TERMS = options(['1', '2', '3'], false);
const UNIFORMS = options(['Trouser', 'Frocks', 'Rain Coat', 'Woolen Sweater']);

interface StockView {
  pickers: { placeholder: string; options: { label: string; value: string | number }[] }[];
  /** A row of entries for each; one without a name stands for the whole scheme. */
  sizes: readonly string[];
}

const VIEWS: Record<string, StockView> = {
  books: {
    pickers: [
      { placeholder: 'Class', options: CLASSES },
      { placeholder: 'Section', options: SECTIONS },
      { placeholder: 'Term', options: TERMS },
    ],
    sizes: [],
  },
  Bag: { pickers: [], sizes: ['S', 'M', 'L'] },
  Uniform: { pickers: [{ placeholder: 'Select', options: UNIFORMS }], sizes: ['S', 'M', 'L'] },
  Footwear: { pickers: [], sizes: ['Size 9', 'Size 10', 'Size 11'] },
  Notebooks: { pickers: [], sizes: [] },
};

/** What is entered for a scheme, by its name. */
export const viewOf = (scheme: string): StockView =>
  Object.hasOwn(VIEWS, scheme) ? VIEWS[scheme] : { pickers: [], sizes: [''] };

/** Schemes that give things to be kept in stock. */
export const stockSchemes = (schemes: readonly Row[]) =>
  schemes.filter(({ name }) => !['Breadwinning', 'Noon Meal', 'Bus Pass'].includes(name));

export interface StockEntry {
  good: string;
  damage: string;
}

const pieces = (text: string) => parseInt(text) || 0;

export const totalOf = ({ good, damage }: StockEntry) => pieces(good) + pieces(damage);
