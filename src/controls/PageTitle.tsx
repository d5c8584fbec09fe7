interface PageTitleProps {
  readonly children: string;
  readonly className?: string;
}
/** The heading of a page. It names the window, too: nothing of a patient belongs in it. */
export const PageTitle = ({children, className}: PageTitleProps) => (
  <>
    <title>{`${children} – Morvix Vyn`}</title>
    <h1 className={className} data-testid="HeaderTitle">
      {children}
    </h1>
  </>
);
