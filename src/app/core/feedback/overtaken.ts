/** Said when the server has got another answer since the page was opened. The page shows that one then. */
export const OVERTAKEN = 'Saved from another phone meanwhile. Please check.';
