/** The forms that typed answers must have, from the first to the last character. An empty answer has every form. */
export const DIGITS = /^[0-9]*$/;
export const ULOR_NUMBER = /^[0-9]{10}$/;
export const TWELVE_DIGITS = /^[0-9]{12}$/;
export const MOBILE = /^[6-9][0-9]{9}$/;
export const NAME = /^[a-zA-Z \b]+$/;
export const NAME_WITH_STOPS = /^[a-zA-Z. ]*$/;
export const ROLL_NUMBER = /^[a-zA-Z0-9]*$/;
/** Digits, capitals and more lie between the apostrophe and the underscore. */
export const INSTITUTE = /^[a-zA-Z ,.'-_&]*$/;
export const ADDRESS = /^[a-zA-Z0-9. !@#$%^&*/;:,_`~'-]*$/;
export const NID = /^[a-zA-Z0-9/]*$/;
export const UDID = /^[a-zA-Z0-9]*$/;
