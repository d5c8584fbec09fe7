import {useEffect, useRef} from 'react';

/** Stands after the rows drawn so far and asks for more a little before it comes into view. Give it a new key with every portion. */
export function ListEnd({onSeen}: {readonly onSeen: () => void}) {
  const end = useRef<HTMLLIElement>(null);
  const seen = useRef(onSeen);
  useEffect(() => {
    if (!end.current) return;
    // A busy device tells of several movements at once: the last one counts.
    const observer = new IntersectionObserver(entries => entries.at(-1)?.isIntersecting && seen.current(), {
      root: end.current.closest('.picker > ul, .content'),
      rootMargin: '800px',
    });
    observer.observe(end.current);
    return () => observer.disconnect();
  }, []);
  return <li ref={end} />;
}
