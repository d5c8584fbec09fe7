import {slice} from './slice';

/** Slices of the application's frame that hold a value or two each. */
export const demo = slice('demo', {
  navigation: ['Timeline', 'Home', 'Vitals', 'Login'].map(label => ({
    key: label.toLowerCase(),
    component: 'navButton',
    label,
    path: `/${label.toLowerCase()}`,
  })),
  airwayButtonCount: 0,
});
/** The branch that is being tried, which the login page shows. Testers set it with the developer tool of the store. */
export const cookie = slice('cookie', {cookie: ''});
/** Whether the button that scrolls back to the top is of use. */
export const scrollToTop = slice('scrollToTop', {currentY: 0, isVisible: false}, e => ({
  SET_IS_VISIBLE: e.run((_, {currentY}: {readonly currentY: number}) => ({currentY, isVisible: currentY > 40})),
}));
