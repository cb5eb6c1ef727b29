import { sameCode } from '../../core/http/envelope';
import { CheckupQuestion } from '../checkup/checkup-questions.component';
import { CheckupPupil } from '../checkup/checkup-records';

/** For each answer column of the table `general`: what is asked, and the picture that explains it. */
const ITEMS: readonly (readonly [name: string, text: string, picture: string])[] = [
  ['HeadSizeYn', 'தலை இயல்பை விடச் சிறியதாகவோ பெரியதாகவோ உள்ளதா?', 'HeadSizeYn.png'],
  ['HeadScarYn', 'தலையில் அறுவை சிகிச்சை செய்த தழும்பு உள்ளதா?', 'HeadScarYn.png'],
  ['FaceChangesYn', 'முகத் தோற்றத்தில் அசாதாரணமான மாற்றம் ஏதேனும் உள்ளதா?', 'FaceChangesYn.png'],
  ['FaceScarYn', 'முகத்தில் தழும்புகள் உள்ளனவா?', 'FaceChangesYn.png'],
  ['NoseFlatYn', 'மூக்கு தட்டையாக உள்ளதா?', 'FaceChangesYn.png'],
  ['NoseCrookedYn', 'மூக்கு கோணலாக உள்ளதா?', 'FaceChangesYn.png'],
  [
    'AnaemiaYn',
    'கீழ் இமையின் உட்புறம், நாக்கு, தோல், உள்ளங்கைகள் ஆகியவை இளஞ்சிவப்பாக இல்லாமல் வெளிறி உள்ளனவா? (இரத்தசோகை - Anaemia)',
    'AnaemiaYn.png',
  ],
  ['EyesCataractYn', 'கண்களில் புரை உள்ளதா? (Cataract)', 'EyesCataractYn.png'],
  ['EarCheckYn', 'காதில் வலி அல்லது சீழ் வடிதல் உள்ளதா?', 'EarCheckYn.png'],
  ['CleftCheckYn', 'மேல் உதட்டிலோ, அண்ணத்திலோ அல்லது இரண்டிலுமோ பிளவு உள்ளதா? (Cleft lip, cleft palate)', 'CleftCheckYn.png'],
  ['HeartCyanosisYn', 'உதடுகள் சில நேரங்களில் நீல நிறமாக மாறுகின்றனவா? (பிறவி இதய நோய் - Cyanosis)', 'HeartCyanosisYn.png'],
  ['DentalCavityYn', 'பற்சொத்தை உள்ளதா? (Dental caries)', 'DentalCavityYn.png'],
  ['DentalFlurosisYn', 'பற்களில் மஞ்சள் அல்லது பழுப்பு நிறக் கறைகள் உள்ளனவா? (Fluorosis)', 'DentalFlurosisYn.png'],
  [
    'DentalVitcYn',
    'ஈறுகள் சிவந்து வீங்கி, அவற்றில் இரத்தம் கசிகிறதா? (வைட்டமின் சி குறைபாடு - Vitamin C deficiency)',
    'DentalVitcYn.png',
  ],
  [
    'DentalYeastYn',
    'வாயின் ஓரங்களில் வெள்ளை நிறப் பூஞ்சைப் படலம் உள்ளதா? (வாய் ஓரப் புண், நோய் எதிர்ப்புச் சக்திக் குறைவு - Candidiasis)',
    'DentalYeastYn.png',
  ],
  [
    'NeckThyroidYn',
    'கழுத்தில் கட்டி அல்லது வீக்கம் உள்ளதா? (தைராய்டு கட்டி என்றால், விழுங்கும்போது மேலும் கீழும் நகரும்)',
    'NeckThyroidYn.png',
  ],
  ['BackCurveYn', 'முதுகு வளைந்துள்ளதா?', 'BackCurveYn.png'],
  ['BackBoneYn', 'முதுகில் நரம்புத் தொகுப்பு வெளியே துருத்திக்கொண்டு உள்ளதா?', 'BackBoneYn.png'],
  ['SkinBlistersYn', 'தோலில் புண்கள் அல்லது கொப்புளங்கள் உள்ளனவா?', 'SkinBlistersYn.png'],
  ['SkinRashYn', 'தோலில் தடிப்புகள் அல்லது திட்டுகள் உள்ளனவா?', 'SkinRashYn.png'],
  ['YellowSkinYn', 'தோல் வெளிர் மஞ்சள் நிறமாக உள்ளதா?', 'YellowSkinYn.jpg'],
  [
    'UrinaryTractInfectionYn',
    'சிறுநீர் கழிக்கும்போது வலி அல்லது எரிச்சல் உள்ளதா? (சிறுநீர்ப் பாதைத் தொற்று - Urinary tract infection)',
    'UrinaryTractInfectionYn.png',
  ],
  ['ConstipatedChildYn', 'நாள்தோறும் ஒரு முறையாவது மலம் கழிப்பதில் சிரமம் உள்ளதா?', 'ConstipatedChildYn.webp'],
  [
    'FeetMuscularDystrophyYn',
    'நடப்பதில், படிக்கட்டு ஏறுவதில், குதிப்பதில் அல்லது ஓடுவதில் மிகுந்த சிரமம் உள்ளதா? (தசைச் சிதைவு நோய் - Muscular dystrophy)',
    'FeetMuscularDystrophyYn.png',
  ],
  [
    'FeetCongenitalTalepusYn',
    'பாதங்கள் உட்புறமாகத் திரும்பி உள்ளனவா? (பிறவிப் பாத வளைவு - Congenital talipes)',
    'FeetCongenitalTalepusYn.png',
  ],
  [
    'FeetVitdYn',
    'முழங்காலுக்குக் கீழ் கால்கள் உட்புறமாக வளைந்துள்ளனவா? (வைட்டமின் டி குறைபாடு - Vitamin D deficiency)',
    'FeetVitdYn.png',
  ],
  ['AgnormalHtwtYn', 'உயரம் மிகவும் குறைவாகவோ எடை மிகவும் குறைவாகவோ உள்ளதா?', 'AgnormalHtwtYn.png'],
  [
    'TugerculosisYn',
    'எடை கூடாமை, எடை குறைதல், நீண்ட நாள் இருமல், சளி, காய்ச்சல், மூச்சுத்திணறல் அல்லது திடீர் எடை இழப்பு உள்ளதா? (காசநோய் - Tuberculosis)',
    'TugerculosisYn.png',
  ],
  ['LateSleepYn', 'இரவில் தூங்குவதற்கு நீண்ட நேரம் ஆகிறதா?', 'LateSleepYn.jpg'],
  ['InsomniaYn', 'நள்ளிரவில் தூக்கத்தில் இருந்து விழித்துக்கொள்கிறாரா?', 'InsomniaYn.jpg'],
  [
    'HeartShortnessBreathYn',
    'விளையாடும்போது அல்லது படிக்கட்டு ஏறும்போது மூச்சுத்திணறல் ஏற்படுகிறதா? (பிறவி இதய நோய் - Congenital heart disease)',
    'HeartShortnessBreathYn.png',
  ],
  [
    'LimitedLifeSkillsYn',
    'பேச்சுத் திறனும் பிறருடன் பழகும் திறனும் குறைவாக உள்ளனவா? (அமைதியாக இருத்தல், குறைவாகவோ தெளிவின்றியோ பேசுதல், பிற குழந்தைகளுடன் விளையாடாமல் இருத்தல்)',
    'LimitedLifeSkillsYn.png',
  ],
  ['StutterYn', 'சரளமாகப் பேசுவதில் சிரமம் உள்ளதா? (திக்குவாய் - Stammer)', 'StutterYn.png'],
  ['BehaviourYn', 'குழந்தையின் நடத்தையில் அண்மையில் மாற்றம் ஏதேனும் ஏற்பட்டுள்ளதா?', 'BehaviourYn.png'],
  ['UseHandsYn', 'பொருட்களைப் பிடிப்பதற்கோ எழுதுவதற்கோ கைகளைப் பயன்படுத்துவதில் சிரமம் உள்ளதா?', 'UseHandsYn.png'],
  ['AloofYn', 'தனிமையில் இருப்பதையே விரும்புகிறாரா?', 'AloofYn.png'],
  ['SelfHarmYn', 'தன்னைத் தானே காயப்படுத்திக்கொள்கிறாரா?', 'SelfHarmYn.png'],
  ['AlcoholSmokingYn', 'மது அருந்தும் அல்லது புகை பிடிக்கும் பழக்கம் உள்ளதா?', 'AlcoholSmokingYn.png'],
  ['OnlineGamesYn', 'இணையவழி விளையாட்டுகளை மிக அதிக நேரம் விளையாடுகிறாரா? (Online games)', 'OnlineGamesYn.png'],
  ['EpilepsyYn', 'வலிப்பு நோய் உள்ளதா? (Epilepsy)', 'EpilepsyYn.png'],
  ['DailyWorksYn', 'வயதுக்கேற்ற எளிய அன்றாட வேலைகளைச் செய்வதில் சிரமம் உள்ளதா?', 'DailyWorksYn.jpg'],
  [
    'WithdrawnBehaviourYn',
    'முன்பு விரும்பிச் செய்தவற்றில் இப்போது ஆர்வம் இல்லாமல் உள்ளாரா? (ஒதுங்கும் நடத்தை - Withdrawn behaviour)',
    'WithdrawnBehaviourYn.png',
  ],
  [
    'NervosnessYn',
    'பதற்றமாகவோ பயத்துடனோ உள்ளாரா? (எடுத்துக்காட்டு: அடிக்கடி நகம் கடித்தல், அடிக்கடி சிறுநீர் கழிக்கச் செல்லுதல், முடியைச் சுருட்டுதல்)',
    'NervosnessYn.png',
  ],
  [
    'AdhdYn',
    'வகுப்பிலோ பிற இடங்களிலோ ஓரிடத்தில் அமர்ந்து கவனிப்பதில் சிரமம் அல்லது மிகையான துறுதுறுப்பு உள்ளதா? (கவனக்குறைவு, மிகைச் செயல்பாட்டுக் கோளாறு - ADHD)',
    'AdhdYn.png',
  ],
  ['MensesRegularYn', 'மாதவிடாய் ஒவ்வொரு மாதமும் ஒழுங்காக வருகிறதா?', 'MensesRegularYn.png'],
  [
    'MensesAgnormalYn',
    'மாதவிடாய் நாட்களில் ஒரு நாளைக்கு 3-க்கும் மேற்பட்ட நாப்கின்கள் தேவைப்படுகின்றனவா? (8 மணி நேரத்திற்கு 1 நாப்கின்)',
    'MensesAgnormalYn.png',
  ],
];

const PICTURES = 'assets/icons/gendral-health-chkup/';

/** Asked of older girls, by women. */
const MENSTRUATION = ['MensesRegularYn', 'MensesAgnormalYn'];

const QUESTIONS = ITEMS.map(([name, text, picture]): CheckupQuestion => ({
  name,
  text,
  picture: PICTURES + picture,
  mayNotApply: MENSTRUATION.includes(name),
}));

const asksMenstruation = (pupil: CheckupPupil) =>
  sameCode(pupil.screenedteachergender, 2) && pupil.studentgender === 'Female' && Number(pupil.class) >= 6;

export const questionsFor = (pupil: CheckupPupil): readonly CheckupQuestion[] =>
  asksMenstruation(pupil) ? QUESTIONS : QUESTIONS.filter(({ name }) => !MENSTRUATION.includes(name));

/** An answer for every column: an empty one for what isn't asked. */
export const NO_ANSWERS = Object.fromEntries(ITEMS.map(([name]) => [name, '']));
