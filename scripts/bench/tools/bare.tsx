import {useState} from 'react';
import {createRoot} from 'react-dom/client';

/** Fifty shapes, of which one is chosen. */
function Picture() {
  const [chosen, setChosen] = useState<number>();
  return (
    <svg viewBox="0 0 50 9" role="img" aria-label="Picture">
      {[...Array(50).keys()].map(n => (
        // biome-ignore lint/a11y/noStaticElementInteractions: only measured
        <path
          key={n}
          d={`M${n} 0h1v9h-1Z`}
          data-part={n}
          data-look={n === chosen ? 'selection' : undefined}
          fill={n === chosen ? 'blue' : 'white'}
          onClick={() => setChosen(n === chosen ? undefined : n)}
        />
      ))}
    </svg>
  );
}

/** The least that a page of this kind can be: what the application's pages are measured against. */
function Bare() {
  const [open, setOpen] = useState(false);
  return (
    <form>
      <input aria-label="Name" />
      <Picture />
      <button type="button" onClick={() => setOpen(!open)}>
        List
      </button>
      {open && (
        <ul>
          {Array.from({length: 50}, (_, n) => `Option ${n}`).map(name => (
            <li key={name}>{name}</li>
          ))}
        </ul>
      )}
    </form>
  );
}

const root = document.getElementById('root');
if (root) createRoot(root).render(<Bare />);
