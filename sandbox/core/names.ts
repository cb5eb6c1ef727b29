/** Names that pupils and staff are given: English and Tamil, and the initials that follow them. */
const pairs = (text: string) =>
  text
    .trim()
    .split(/\s*,\s*/)
    .map((pair) => pair.split(' '));

/**
 * Each entry is one English and one Tamil word with a single space between them; line breaks after
 * commas don't matter. `buildSchool` picks by position, so adding, removing or moving a name
 * changes the pupils that are generated.
 */
export const girls = pairs(`
  Abinaya அபிநயா, Amudha அமுதா, Anitha அனிதா, Bhavani பவானி, Deepa தீபா, Devi தேவி, Divya திவ்யா, Gayathri காயத்ரி,
  Gomathi கோமதி, Indhu இந்து, Janani ஜனனி, Kanimozhi கனிமொழி, Kavitha கவிதா, Kayalvizhi கயல்விழி, Keerthana கீர்த்தனா,
  Lakshmi லட்சுமி, Malathi மாலதி, Meena மீனா, Nandhini நந்தினி, Nila நிலா, Oviya ஓவியா, Poongodi பூங்கொடி, Priya பிரியா,
  Revathi ரேவதி, Sangeetha சங்கீதா, Selvi செல்வி, Shanthi சாந்தி, Sowmya சௌமியா, Tamilselvi தமிழ்ச்செல்வி,
  Thenmozhi தேன்மொழி, Vaishnavi வைஷ்ணவி, Yazhini யாழினி`);

/**
 * Kept apart from the girls because a pupil's gender is drawn first and decides which list is
 * used.
 */
export const boys = pairs(`
  Aravind அரவிந்த், Arun அருண், Ashok அசோக், Balaji பாலாஜி, Bharathi பாரதி, Dinesh தினேஷ், Elango இளங்கோ, Ganesh கணேஷ்,
  Gopal கோபால், Hari ஹரி, Ilavarasan இளவரசன், Jeeva ஜீவா, Kabilan கபிலன், Karthik கார்த்திக், Kathir கதிர், Kumaran குமரன்,
  Manikandan மணிகண்டன், Maran மாறன், Mugilan முகிலன், Murugan முருகன், Naveen நவீன், Nithish நிதிஷ், Pandian பாண்டியன்,
  Prakash பிரகாஷ், Rajesh ராஜேஷ், Sakthivel சக்திவேல், Saravanan சரவணன், Senthil செந்தில், Surya சூர்யா,
  Tamilarasan தமிழரசன், Vasanth வசந்த், Vetri வெற்றி`);

/**
 * One pick yields both scripts, so "N ந" gives the same initial to the English and the Tamil name.
 */
export const initials = pairs(`A அ, B பா, D த, E இ, G க, K கு, M மு, N ந, P ப, R ரா, S செ, T தி, U உ, V வே`);
