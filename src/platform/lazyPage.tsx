import {type ComponentType, useEffect, useReducer} from 'react';

export interface LazyPage {
  (): React.JSX.Element | null;
  readonly preload: () => Promise<void>;
}

/** A page whose code is fetched on first use. Without Suspense, whose fallback would hold the page back for 300 ms. */
export function lazyPage(load: () => Promise<{default: ComponentType}>): LazyPage {
  let Loaded: ComponentType | undefined;
  let loading: Promise<void> | undefined;
  const preload = () => {
    loading ??= load().then(module => {
      Loaded = module.default;
    });
    return loading;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once a page, at module level
  const Page = () => {
    const [, redraw] = useReducer((n: number) => n + 1, 0);
    useEffect(() => {
      if (!Loaded) void preload().then(redraw);
    }, []);
    return Loaded ? <Loaded /> : null;
  };
  return Object.assign(Page, {preload});
}
