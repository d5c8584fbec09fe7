import type {State} from '../state';

/** What a service may have beside the charts, by its number. */
const MODULES = {dispatch: 28, monitors: 38} as const;
export const hasModule = ({options}: State, name: keyof typeof MODULES): boolean =>
  options.configurationOptions.serviceModules.some(({module_id}) => module_id === MODULES[name]);
