interface SpinnerProps {
  /** What is being waited for. */
  readonly label?: string;
  /** Within a line or a button; else it covers the page or panel around it. */
  readonly inline?: boolean;
  readonly testId?: string;
}
export const Spinner = ({label, inline, testId = 'Spinner'}: SpinnerProps) =>
  inline ? (
    <span className="spinner" role="status" aria-label={label ?? 'Loading'} data-testid={testId} />
  ) : (
    <div className="loader" role="status" data-testid={testId}>
      <span className="spinner" />
      {label ?? <span className="visually-hidden">Loading</span>}
    </div>
  );
