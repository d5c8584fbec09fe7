import Check from 'lucide-react/icons/check';
import SkipForward from 'lucide-react/icons/skip-forward';
import './stepper.css';

interface Step {
  readonly name: string;
  /** Passed without choosing anything. */
  readonly skipped?: boolean;
}
/** Which of several steps the crew is at. Those before it have a check, or a sign that they were left out. */
export const Stepper = ({steps, current}: {readonly steps: readonly Step[]; readonly current: number}) => (
  <ol className="stepper">
    {steps.map(({name, skipped}, n) => {
      const passed = n < current;
      const Sign = skipped ? SkipForward : Check;
      return (
        <li key={name} aria-current={n === current ? 'step' : undefined} data-state={passed ? 'complete' : undefined}>
          <span className="badge">{passed ? <Sign className="icon" aria-label={skipped ? 'Skipped' : 'Complete'} /> : n + 1}</span>
          {name}
        </li>
      );
    })}
  </ol>
);
