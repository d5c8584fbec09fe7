import ArrowUp from 'lucide-react/icons/arrow-up';
import {useEffect, useRef} from 'react';
import {scrollToTop} from '../platform/frameState';
import {useApp, useValue} from '../platform/useApp';

/** What scrolls in the page that a button stands in. */
const contentAround = (button: Element | null) => button?.closest('.page')?.querySelector('.content');

/** Place it in a page beside its content: it shows itself once the content is scrolled. */
export function ScrollToTopButton() {
  const {put} = useApp();
  const visible = useValue(state => state.scrollToTop.isVisible);
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    const area = contentAround(button.current);
    // A list scrolls by itself: there the button of the page before must go, too.
    const report = () => put(scrollToTop.do.SET_IS_VISIBLE({currentY: area?.scrollTop ?? 0}));
    report();
    area?.addEventListener('scroll', report, {passive: true});
    return () => area?.removeEventListener('scroll', report);
  }, [put]);
  return (
    <button
      type="button"
      ref={button}
      className="icon-button scroll-top"
      aria-label="Scroll to top"
      hidden={!visible}
      onClick={() => contentAround(button.current)?.scrollTo({top: 0, behavior: 'smooth'})}
    >
      <ArrowUp className="icon" />
    </button>
  );
}
