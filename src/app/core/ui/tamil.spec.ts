import { toTamil } from './tamil';

const NAMES = `
  murugan முருகன், thamizhselvi தமிழ்செல்வி, thEnmozhi தேன்மொழி, nandhini நந்தினி, kaNNan கண்ணன், sangeethaa சங்கீதா,
  poongodi பூங்கொடி, paaNdian பாண்டியன், lakshmi லக்ஷ்மி, vetri வெற்றி, ganESh கனேஷ், vasanth வசந்த், thaamas தாமஸ்,
  srinivaasan ஸ்ரீனிவாசன், anjali அஞ்சலி, gnaanam ஞானம், iLangO இளங்கோ, mu.ka மு.க, kai கை, muththu முத்து,
  Anbu அன்பு, Aadhi ஆதி, Chellammaal செல்லம்மால், Lakshmi லக்ஷ்மி, mEry மேரி, kuppusaami குப்புசாமி, gowri கௌரி, yaazhini யாழினி`;

describe('Tamil typed by its sound', () => {
  it.each(
    NAMES.trim()
      .split(/,\s+/)
      .map((pair) => pair.split(' ')),
  )('writes %s as %s', (typed, written) => expect(toTamil(typed)).toBe(written));

  it('goes on from what is Tamil already', () => {
    expect(toTamil('ரவ' + 'i')).toBe('ரவி');
    expect(toTamil('முருக' + 'n')).toBe('முருகன்');
  });
});
