/*
 * Asks in Tamil for a last confirmation and resolves to the user's choice; a tap beside the dialog
 * doesn't close it.
 */
import { AlertService } from '../core/feedback/alert.service';

/**
 * Asks to check all answers first.
 */
const MESSAGE =
  'சமர்பிக்கும் முன், தங்களின் அனைத்து பதில்களும் சரியாக உள்ளதா என்பதை சரிபார்க்கவும். படிவத்தை ஒருமுறை சமர்பித்த பின் மீண்டும் உங்களால் மாற்றங்களைச் செய்ய முடியாது.';

/** Before a form that can't be changed afterwards. */
export const askToSubmit = (alertService: AlertService): Promise<boolean> =>
  alertService.confirm('உறுதிப்படுத்தல்', MESSAGE, 'சமர்பிக்கிறேன்', 'மாற்றம் செய்ய வேண்டும்', {
    backdropDismiss: false,
  });
