/*
 * Wraps a dynamic import as a page that shows a spinner, then the loaded component, or a message
 * with a button. `Loaded` belongs to the wrapper, not to one mount, so a preloaded or revisited
 * page renders at once.
 */
import {type ComponentType, useEffect, useState} from 'react';
import {Spinner} from '../../controls/Spinner';
import {text} from '../../resources/text';
import {Logger} from '../logger';
import {startAnew} from '../startAnew';

interface LazyPage {
  (): React.JSX.Element;
  readonly preload: () => Promise<void>;
}

/** A page whose code is fetched on first use. Without Suspense, whose fallback would hold the page back for 300 ms. */
export function lazyPage(load: () => Promise<{default: ComponentType}>): LazyPage {
  let Loaded: ComponentType | undefined;
  // A failed load leaves `Loaded` unset, so the next call tries again.
  const preload = async () => {
    Loaded ??= (await load()).default;
  };
  // biome-ignore lint/correctness/noComponentHookFactories: called once a page, at module level
  const Page = () => {
    const [state, setState] = useState<'loading' | 'loaded' | 'failed'>(Loaded ? 'loaded' : 'loading');
    useEffect(() => {
      const failed = (error: unknown) => {
        Logger.errorObj('Loading a page', error);
        setState('failed');
      };
      if (!Loaded) preload().then(() => setState('loaded'), failed);
    }, []);
    const tryAgain = async () => {
      setState('loading');
      await startAnew();
      // Reached only if this page is still there after `startAnew`; the button comes back instead
      // of an endless spinner.
      setState('failed');
    };

    if (Loaded) return <Loaded />;
    if (state === 'loading') return <Spinner />;
    return (
      <main className="page empty">
        <p role="alert">{text('common.pageNotLoaded')}</p>
        <button type="button" className="button primary" onClick={() => void tryAgain()}>
          {text('common.buttons.TryAgain')}
        </button>
      </main>
    );
  };
  return Object.assign(Page, {preload});
}
