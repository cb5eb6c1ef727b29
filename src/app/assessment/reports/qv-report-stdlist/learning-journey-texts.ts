import { Code } from '../../../core/http/envelope';
import { calcTerm } from '../grades';

/** {term} is the number of the term. */
const TEXTS = {
  Eng: {
    title: 'Learning Journey Chart - SA Term {term}',
    subTitle:
      'This chart summarizes the class performance across key Learning Outcomes in Tamil, English, and Math for ' +
      'Summative Assessment {term}, highlighting strengths,areas for support, and clear remediation steps.',
    details: 'Details',
    tamil: 'Tamil',
    english: 'English',
    maths: 'Maths',
    average: 'Average',
    outcome: 'LO',
    tableHead1: '% of LO Achieved',
    tableHead2: 'Next step',
    assessed: 'Total no. of students assessed',
    inClass: 'Total no. of students in class',
    absent: 'Total no. of CWSN/Abs',
    classSection: 'Class and section',
    steps: [
      ['< 50%', 'Please reteach the concept to help students understand it completely.'],
      ['51% - 75%', 'Provide additional practice for this content to strengthen their understanding.'],
      [
        '75% - 90%',
        'Great! Please identify students who may require additional support in mastering this LO and guide them.',
      ],
      ['> 90%', 'Congratulations! Your students are doing exceptionally well.'],
    ],
    footerText:
      'The School Education Department sincerely appreciates the unwavering commitment of our teachers in guiding ' +
      'every child toward achieving the Pelvar Drosket learning goals. Your efforts make a lasting difference.',
  },
  Tam: {
    title: 'கற்றல் பயணம் - தொகுத்தறி மதிப்பீடு பருவம் {term}',
    subTitle:
      'இந்த விளக்கப்படம் தமிழ், ஆங்கிலம், கணிதம் ஆகியவற்றின் முக்கியக் கற்றல் விளைவுகளில், தொகுத்தறி மதிப்பீடு {term}-இல் ' +
      'வகுப்பு அடைந்துள்ளதைத் தொகுத்துக் காட்டுகிறது. மேலும் வழிகாட்டல் தேவைப்படும் கற்றல் விளைவுகளையும் ' +
      'அவற்றைக் கையாளும் வழிகளையும் சுட்டிக்காட்டுகிறது.',
    details: 'விவரங்கள்',
    tamil: 'தமிழ்',
    english: 'ஆங்கிலம்',
    maths: 'கணிதம்',
    average: 'சராசரி',
    outcome: 'க.வி',
    tableHead1: 'கற்றல் விளைவில் மாணவர்களின் %',
    tableHead2: 'ஆசிரியர்கள் செய்ய வேண்டியன',
    assessed: 'மதிப்பீடு செய்யப்பட்ட மொத்த மாணவர்களின் எண்ணிக்கை',
    inClass: 'வகுப்பில் உள்ள மொத்த மாணவர்களின் எண்ணிக்கை',
    absent: '(CWSN/abs) மாணவர்களின் எண்ணிக்கை',
    classSection: 'வகுப்பு மற்றும் பிரிவு',
    steps: [
      ['< 50%', 'மாணவர்கள் முழுமையாகப் புரிந்துகொள்ள மீண்டும் கற்பிக்கவும்.'],
      ['51% - 75%', 'மாணவர்களின் புரிதலை வலுப்படுத்த கூடுதல் பயிற்சி அளிக்கவும்.'],
      ['75% - 90%', 'அருமை! மேலும் சிறப்பான அடைவைப் பெற வழிகாட்டுங்கள்.'],
      ['> 90%', 'வாழ்த்துகள்! உங்கள் மாணவர்கள் மிகச் சிறப்பாக செயல்படுகிறார்கள்.'],
    ],
    footerText:
      'ஒவ்வொரு குழந்தையும் கற்றல் இலக்குகளை அடைய வழிகாட்டும் ஆசிரியர்களின் அயராத அர்ப்பணிப்பைப் பள்ளிக் கல்வித் துறை ' +
      'மனதாரப் பாராட்டுகிறது. உங்கள் முயற்சிகள் நிலையான மாற்றத்தை உருவாக்குகின்றன. வாழ்த்துகள்!',
  },
} as const;

/** The words of the learning-journey chart for a term. */
export function learningJourneyTexts(language: keyof typeof TEXTS, term: Code) {
  const words = TEXTS[language];
  const named = (text: string) => text.replace('{term}', String(calcTerm(term)));
  return { ...words, title: named(words.title), subTitle: named(words.subTitle) };
}
