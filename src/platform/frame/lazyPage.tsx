import {type ComponentType, useCallback, useEffect, useState} from 'react';
import {Spinner} from '../../controls/Spinner';
import {Logger} from '../logger';

export interface LazyPage {
  (): React.JSX.Element;
  readonly preload: () => Promise<void>;
}

/** A page whose code is fetched on first use. Without Suspense, whose fallback would hold the page back for 300 ms. */
export function lazyPage(load: () => Promise<{default: ComponentType}>): LazyPage {
  let Loaded: ComponentType | undefined;
  const preload = async () => {
    Loaded ??= (await load()).default;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once a page, at module level
  const Page = () => {
    const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(Loaded ? 'loaded' : 'loading');
    const show = useCallback(async () => {
      setState('loading');
      try {
        await preload();
        setState('loaded');
      } catch (error) {
        Logger.errorObj('Loading a page', error);
        setState('failed');
      }
    }, []);
    useEffect(() => {
      if (!Loaded) void show();
    }, [show]);

    if (Loaded) return <Loaded />;
    if (state === 'loading') return <Spinner />;
    return (
      <main className="page empty">
        <p role="alert">This page could not be loaded. Please check your connection.</p>
        <button type="button" className="button primary" onClick={() => void show()}>
          Try again
        </button>
      </main>
    );
  };
  return Object.assign(Page, {preload});
}
