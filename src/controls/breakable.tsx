import {Fragment} from 'react';

/** A name that is too long for its line breaks after these marks, not within a word. */
export const breakable = (name: string) =>
  name.match(/[^/_]*[/_]|[^/_]+/g)?.map((part, n) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: parts of one text
    <Fragment key={n}>
      {n > 0 && <wbr />}
      {part}
    </Fragment>
  ));
