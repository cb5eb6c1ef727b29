/** Parts that the titles of the school libraries are made of, for each grade band. */
const lists = (text: string) =>
  text
    .trim()
    .split(/\s*,\s*/)
    .map((part) => part.trim());

/**
 * Thirteen endings for the eight openings in natures make 104 English titles in band 1.
 */
const animals = lists(
  'Crow, Elephant, Goat, Parrot, Squirrel, Tortoise, Monkey, Peacock, Fox, Sparrow, Tiger Cub, Frog, Rabbit',
);
/**
 * Openings carry no space at the end, as lists trims each part and pairs puts the space between.
 */
const natures = lists(
  'The Clever, The Little, The Sleepy, The Singing, The Brave, My Friend the, Who Saw the, Good Night',
);
const tamilAnimals = lists('யானை, மயில், முயல், கிளி, நரி, அணில், ஆமை, குரங்கு, சிட்டுக்குருவி');
const tamilNatures = lists('குட்டி, புத்திசாலி, காட்டு, பாடும், நட்பான');
/**
 * Places stand at the end of a title, hence the small 'the': 'Songs of the Salt Road'. Band 2 uses
 * them twice, 9 times 8 events and 9 times 2 further openings.
 */
const places = lists(
  'Uppalam, Pazhaverkadu, Kolli Hills, the Salt Road, Thenmalai, Punnai Nagar, the Old Harbour, Vellanguli, the River Pennai',
);
const events = lists(
  'The Lighthouse at, A Summer in, The Secret of, Letters from, The Boat Race of, Songs of, The Last Train to, The Weavers of',
);
/**
 * These are whole titles and go into band 2 without being paired.
 */
const tamilEvents = lists(
  'விண்மீன்கள், மழைத்துளி, கடலோரக் கதைகள், ஒரு கிராமத்தின் கதை, பறவைகளின் பயணம், நிலாச் சோறு, மரங்களின் மொழி',
);
/**
 * Bands 3 and 4 share these, so one more field adds five titles to the first and three to the
 * second.
 */
const fields = lists(
  'Numbers, Light, Rivers, Medicine, Maps, Flight, the Stars, Plants, Coins, Music, Radio, Clocks, Trade, Machines, Paper',
);
const studies = lists('A Short History of, Great Minds of, Experiments with, The World of, Questions about');

/**
 * Joins each opening with each ending and keeps the titles with the same ending together: 'The
 * Clever Crow', 'The Little Crow' and so on, before the first Elephant.
 */
const pairs = (first: readonly string[], second: readonly string[]) =>
  second.flatMap((end) => first.map((start) => `${start} ${end}`));

/** By grade band, the way a library's shelves look: many for the small ones, fewer for the big. */
export const titles: Record<1 | 2 | 3 | 4, string[]> = {
  1: [...pairs(tamilNatures, tamilAnimals), ...pairs(natures, animals)],
  2: [
    'Tales from the Panchatantra & Other Stories <Illustrated>',
    'காவிரிக் கரையிலிருந்து இமயம் வரை நடந்து சென்ற ஆசிரியர் ஒருவரின் நீண்ட பயணக் குறிப்புகளும் கடிதங்களும்',
    ...tamilEvents,
    ...pairs(events, places),
    ...pairs(['Holidays in', 'The Map of'], places),
  ],
  3: ['சங்கப் பாடல்கள்', 'திருக்குறள் விளக்கம்', ...pairs(studies, fields)],
  4: ['சிலப்பதிகாரம்', ...pairs(['Essays on', 'The Philosophy of', 'An Introduction to'], fields)],
};
