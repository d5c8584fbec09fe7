import {pcr} from '../../platform/pcr';
import type {Action, Creator} from '../../platform/slice';
import {type Watcher, watcher} from '../../platform/store';
import type {Entry, EntryKind} from '../../reference/entryKinds';
import type {State} from '../../state';
import {entriesOf, patientOf} from './patient';
import {readWithUnsaved} from './saves';
import {type TimelineItem, timeline} from './timeline';

const camel = (name: string) => name.toLowerCase().replace(/_(\w)/g, (_, letter: string) => letter.toUpperCase());

/** A tap on a kind's timeline item loads the stored entry into the kind's slice, with the item's time. */
export const opening = (kind: EntryKind, load: (entry: Entry, state: State) => Action): Watcher =>
  watcher({
    name: camel(kind.opener),
    on: [{type: `timeline/${kind.opener}`} as Creator<[{payload: TimelineItem}], {payload: TimelineItem}>],
    lock: true,
    run: async ({action: {payload: item}, at, state, put}) => {
      /** Its page may have been left meanwhile, or another item tapped. */
      const isAwaited = () => state().timeline.procedureLoader && state().timeline.selectedItem === item;
      try {
        const report = await readWithUnsaved(at);
        if (!report || !isAwaited()) return;
        const entry = entriesOf(patientOf(report), kind).find(({key}) => key === item.key);
        // Tapped while its new time was still being stored, the item has the old one.
        const timeIn = ({timeline}: State) => timeline.items.find(({key}) => key === item.key)?.labelHeader;
        const time = timeIn(at) === timeIn(state()) && item.labelHeader;
        if (entry) put(load({...entry, time: time || entry.time}, state()));
        else put(pcr.do.THROW_PCR_EXCEPTION(`${kind.type === 'Vitals' ? 'vital' : kind.type} state not found for key ${item.key}`));
      } finally {
        if (isAwaited()) put(timeline.do.SET_PROCEDURE_LOADER(false));
      }
    },
  });
