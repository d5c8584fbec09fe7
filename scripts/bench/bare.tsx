import {useState} from 'react';
import {createRoot} from 'react-dom/client';

/** The least that a page of this kind can be: what the application's pages are measured against. */
function Bare() {
  const [open, setOpen] = useState(false);
  return (
    <form>
      <input aria-label="Name" />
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
