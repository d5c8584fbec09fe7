/**
 * Draws nothing: the default export is a component returning null.
 */
export default () => null;
