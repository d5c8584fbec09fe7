/*
 * Offers to take over the pickup address as the patient's address. offersPickupAddress tells a
 * page whether the offer makes sense, and CopyAddress shows the fields in a popup, where Yes puts
 * one batch of setters and No only closes. The check and the popup both run over LABELS, but
 * copyPickupAddress names its fields itself, so a further field has to be added in both places.
 */
import {useRef, useState} from 'react';
import {ListPopup} from '../controls/choices/ListPopup';
import {Toolbar, ToolbarButton} from '../controls/Toolbar';
import {phiMark} from '../platform/PhiLabel';
import {batch} from '../platform/slice';
import {useApp, useValue} from '../platform/useApp';
import {text} from '../resources/text';
import type {State} from '../state';
import {patientDemographics} from './patientDemographics';

/**
 * Zero is a real id here, so it is compared with ===. A test for truth would take the scene for no
 * choice at all.
 */
const SCENE = 0;
const LABELS = {
  address: 'Address 1',
  aptSuiteRoom: 'Address 2',
  city: 'City',
  state: 'State',
  zip: 'ZIP',
  county: 'County',
  country: 'Country',
};
type Field = keyof typeof LABELS;
/**
 * Object.entries types its keys as plain strings, hence the cast. The order in LABELS is the order
 * of the rows in the popup.
 */
const FIELDS = Object.entries(LABELS) as readonly (readonly [Field, string])[];

/** A patient picked up on the scene is often at home. */
export const offersPickupAddress = ({pickupAddress: pickup}: State) =>
  pickup.typeValue?.id === SCENE && FIELDS.some(([field]) => Boolean(nameOf(pickup[field])));
/**
 * Takes the name of an option and leaves plain text as it is: {id: 5, name: 'Ohio'} gives 'Ohio',
 * and 'Ohio' gives itself. As typeof null is 'object' too, null goes through the ?. and gives
 * undefined, which counts as empty above.
 */
const nameOf = (value: State['pickupAddress'][Field]) => (typeof value === 'object' ? value?.name : value);

const {SET_ADDRESS_1, SET_ADDRESS_2, SET_CITY, SET_STATE, SET_ZIP_CODE, SET_COUNTY, SET_COUNTRY} = patientDemographics.do;
/** All of it, also what is empty: half of two addresses would be neither. */
const copyPickupAddress = ({pickupAddress: {address, aptSuiteRoom, city, state, zip, county, country}}: State) => [
  SET_ADDRESS_1(address),
  SET_ADDRESS_2(aptSuiteRoom),
  SET_CITY(city),
  SET_STATE(state),
  SET_ZIP_CODE(zip),
  SET_COUNTY(county),
  SET_COUNTRY(country),
];

const HOW = {modal: 'importPopupModal'};
/** Shows the pickup address and asks whether the patient lives there. */
export function CopyAddress() {
  const {put, state} = useApp();
  const [open, setOpen] = useState(false);
  const button = useRef<HTMLButtonElement>(null);
  const pickup = useValue(state => state.pickupAddress);
  const close = () => setOpen(false);
  // Reads the address from the state at the press, not from the last drawing.
  const copy = () => {
    close();
    put(batch(copyPickupAddress(state())));
  };
  return (
    <>
      <button type="button" className="button phone-wide" data-testid="ImportAddress" ref={button} onClick={() => setOpen(true)}>
        Copy Address
      </button>
      <ListPopup open={open} onClose={close} anchor={button} label="Address Import" testIds={HOW} forms={['form', 'form']}>
        <Toolbar
          title="Address Import"
          start={<ToolbarButton label={text('common.buttons.No')} onClick={close} />}
          end={<ToolbarButton label={text('common.buttons.Yes')} onClick={copy} />}
        />
        <div className="content">
          <p className="section-title">{text('patientDemographics.copyAddress')}</p>
          <ul className="list">
            {FIELDS.map(([field, label]) => (
              <li key={field} className="row">
                <span>{label}</span>
                <span {...phiMark(true)}>
                  <b>{nameOf(pickup[field])}</b>
                </span>
              </li>
            ))}
          </ul>
        </div>
      </ListPopup>
    </>
  );
}
