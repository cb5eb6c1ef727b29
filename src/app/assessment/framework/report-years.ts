/** The school years as they are printed on the reports. */
export const REPORT_YEARS = {
  baseline: '(2022-2023)',
  baselineClass: '(2023-2024)',
  card: '(2024-25)',
  archive: '2022-2023',
};
