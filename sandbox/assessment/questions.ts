/*
 * Turns compact text tables into question sets for Tamil, English and mathematics, as rows with
 * ids and options. The text is parsed into levels, each a list of questions; a set is then built
 * by walking subjects, level groups, variants, classes and mediums, and making a new row for each
 * question picked. The two language tables are parsed once, when the module loads, while
 * mathematics is parsed at every lookup because its wording depends on the medium. One counter
 * runs through a whole set, so the order of that walk decides the question ids, and these decide
 * where the right answers stand.
 */
import { ENGLISH, TAMIL } from '../core/school.ts';

/** The subjects that have question sets. */
export const coreSubjects = [
  { id: 48, name: 'Tamil' },
  { id: 46, name: 'English' },
  { id: 3, name: 'Mathematics' },
];

/**
 * A parsed question, shared by all the rows made from it. The fields keep the text of the table as
 * it stands; nothing is converted to a number on the way to the rows.
 */
interface Question {
  /**
   * "direct": text, answered by texts. "Image Based Question": a picture, answered by texts. "images_based_answer": text,
   * answered by pictures. "image_based_qa": a picture, answered by pictures. "audia_based_question": a sound, by texts.
   */
  type: string;
  /**
   * How many sub-questions a pupil is shown, as text. It may be less than the number of items but
   * should not be more: the first Tamil question shows 3 of its 5.
   */
  show: string;
  /**
   * A fraction such as "2/3", whose lower number equals `show` throughout the tables. Change both
   * together.
   */
  pass: string;
  /**
   * May hold HTML: the reading exercises carry their passage here, after the instruction, so that
   * it belongs to all their sub-questions.
   */
  title: string;
  /**
   * An inner array is one sub-question: index 0 is what is asked, 1 the right answer, the rest
   * wrong answers. subQuestion relies on this order. The tables give two or three wrong answers;
   * with more, options past the fourth would be left out, and the right one could be among them.
   */
  items: string[][];
}

/**
 * The levels of a subject are parted by a blank line. A question's first line says how it is asked, how many of its
 * sub-questions a pupil is shown, the part of them that must be right, and its title. Then its sub-questions, one a
 * line: what is asked, the right answer, wrong answers.
 */
const levels = (text: string): Question[][] => text.trim().split('\n\n').map(questions);

/**
 * Splits at line breaks that are not followed by "- ", so a new question starts at each line
 * without that mark, while the sub-questions stay attached to the heading above them.
 */
const questions = (level: string) =>
  level.split(/\n(?!- )/).map((text): Question => {
    // Splitting at a line break plus "- " leaves the heading as the first piece and the
    // sub-questions as the others, without their marks. The cells are then parted at " | ", so
    // neither a title nor an answer may contain that sequence: a title would be cut off there, and
    // an answer would become two.
    const [[type, show, pass, title], ...items] = text.split('\n- ').map((line) => line.split(' | '));
    return { type, show, pass, title, items };
  });

/**
 * Four levels of three questions. Levels are found by position, so an extra empty line inside a
 * level would split it and move the later ones up, and a fifth level would not be reached, as
 * topLevel stops at 4. The right answer is written first here; subQuestion moves it.
 */
const tamil = levels(`
Image Based Question | 3 | 2/3 | படத்தைப் பார்த்துச் சரியான சொல்லைத் தேர்ந்தெடு.
- cat.png | பூனை | பசு | நாய் | கோழி
- cow.png | பசு | பூனை | யானை | மீன்
- tree.png | மரம் | இலை | பூ | வீடு
- flower.png | பூ | மரம் | மாங்காய் | இலை
- sun.png | சூரியன் | நிலா | விண்மீன் | குடை
audia_based_question | 2 | 1/2 | ஒலியைக் கேட்டுச் சரியான சொல்லைத் தேர்ந்தெடு.
- amma.mp3 | அம்மா | அப்பா | அக்கா | அண்ணா
- maram.mp3 | மரம் | படம் | பழம் | மணம்
- poo.mp3 | பூ | பை | தீ | கை
direct | 2 | 1/2 | அடுத்த எழுத்து எது?
- அ, ஆ, … | இ | உ | எ | ஒ
- உ, ஊ, … | எ | அ | ஐ | ஈ
- க, ங, … | ச | ட | ப | ம

images_based_answer | 3 | 2/3 | சொல்லுக்கு ஏற்ற படத்தைத் தேர்ந்தெடு.
- வீடு | house.png | tree.png | umbrella.png | ball.png
- மீன் | fish.png | cat.png | parrot.png | hen.png
- யானை | elephant.png | cow.png | dog.png | cat.png
- கிளி | parrot.png | hen.png | fish.png | flower.png
direct | 3 | 2/3 | கோடிட்ட இடத்தை நிரப்புக.
- பசு … தரும். | பால் | முட்டை | தேன் | பழம்
- மீன் … வாழும். | நீரில் | மரத்தில் | கூட்டில் | வீட்டில்
- சூரியன் … உதிக்கும். | கிழக்கில் | மேற்கில் | வடக்கில் | தெற்கில்
image_based_qa | 2 | 1/2 | படத்தோடு தொடர்புடைய படத்தைத் தேர்ந்தெடு.
- tree.png | leaf.png | ball.png | fish.png | house.png
- moon.png | star.png | cow.png | mango.png | umbrella.png

direct | 3 | 2/3 | எதிர்ச்சொல்லைத் தேர்ந்தெடு.
- பெரிய | சிறிய | நீண்ட | நல்ல | புதிய
- பகல் | இரவு | காலை | மாலை | நாள்
- இனிப்பு | கசப்பு | கரும்பு | சர்க்கரை | பழம்
- மேடு | பள்ளம் | மலை | காடு | வயல்
direct | 3 | 2/3 | படித்து விடை தருக.<br><i>மீனாவிடம் ஒரு சிவப்புப் பந்து உள்ளது. பள்ளி முடிந்ததும் அவள் தோட்டத்தில் விளையாடுவாள்.</i>
- பந்தின் நிறம் என்ன? | சிவப்பு | பச்சை | நீலம் | மஞ்சள்
- மீனா எங்கே விளையாடுவாள்? | தோட்டத்தில் | பள்ளியில் | வீட்டில் | கடற்கரையில்
- மீனா எப்போது விளையாடுவாள்? | பள்ளி முடிந்ததும் | அதிகாலையில் | இரவில்
direct | 2 | 2/2 | பன்மைச் சொல்லைத் தேர்ந்தெடு.
- மரம் | மரங்கள் | மரத்தை | மரத்தில் | மரமும்
- பூ | பூக்கள் | பூவை | பூவில் | பூவும்
- வீடு | வீடுகள் | வீட்டை | வீட்டில் | வீடும்

direct | 3 | 2/3 | சரியான வினைமுற்றைத் தேர்ந்தெடு.
- நேற்று நான் பள்ளிக்குச் … | சென்றேன் | செல்வேன் | செல்கிறேன் | சென்றான்
- நாளை அவள் ஊருக்குச் … | செல்வாள் | சென்றாள் | செல்கிறாள் | செல்வான்
- அவர்கள் இப்போது … | விளையாடுகிறார்கள் | விளையாடினார்கள் | விளையாடுவார்கள் | விளையாடுகிறாள்
Image Based Question | 2 | 1/2 | படத்தைப் பற்றிய சரியான தொடர் எது?
- elephant.png | அதற்கு நீண்ட தும்பிக்கை உண்டு. | அது வானில் பறக்கும். | அது நீரில் வாழும். | அது முட்டை இடும்.
- umbrella.png | மழையில் நனையாமல் காக்கும். | இரவில் ஒளி தரும். | பசியைப் போக்கும். | நிழலில் வளரும்.
- moon.png | இரவில் ஒளி தரும். | மரத்தில் காய்க்கும். | மழையைத் தடுக்கும். | நீரில் நீந்தும்.
direct | 3 | 2/3 | படித்து விடை தருக.<br><i>தாகமாக இருந்த காகம் ஒரு குடத்தைக் கண்டது. அதில் நீர் குறைவாக இருந்தது. காகம் கற்களைப் போட்டது. நீர் மேலே வந்தது.</i>
- காகத்திற்கு என்ன வேண்டும்? | நீர் | கல் | பழம் | கூடு
- காகம் குடத்தில் எதைப் போட்டது? | கற்களை | இலைகளை | மண்ணை | பழங்களை
- நீர் ஏன் மேலே வந்தது? | கற்கள் நிறைந்ததால் | மழை பெய்ததால் | குடம் உடைந்ததால்
`);

/**
 * Same layout as the Tamil table. The first heading, for example, gives show "3", pass "2/3" and
 * five items, the first being apple.png with "apple" as right answer and "mango", "ball" and
 * "leaf" as wrong ones.
 */
const english = levels(`
Image Based Question | 3 | 2/3 | Look at the picture and choose the word.
- apple.png | apple | mango | ball | leaf
- ball.png | ball | bell | apple | sun
- cat.png | cat | dog | cow | hen
- dog.png | dog | cat | fish | cow
- fish.png | fish | hen | parrot | dog
audia_based_question | 2 | 1/2 | Listen and choose the word that you hear.
- apple.mp3 | apple | ant | ball | uncle
- cat.mp3 | cat | cap | hat | cut
- cow.mp3 | cow | how | car | now
- dog.mp3 | dog | dot | log | dig
direct | 3 | 2/3 | Which letter comes next?
- A, B, C, … | D | E | F | G
- M, N, … | O | P | L | Q
- S, T, … | U | V | R | W

images_based_answer | 3 | 2/3 | Choose the picture for the word.
- tree | tree.png | leaf.png | flower.png | house.png
- umbrella | umbrella.png | sun.png | house.png | ball.png
- house | house.png | tree.png | umbrella.png | square.png
- flower | flower.png | leaf.png | star.png | mango.png
direct | 3 | 2/3 | Choose the missing word.
- The cow gives us … | milk | eggs | honey | wool
- A fish can … | swim | fly | read | climb
- We … rice at noon. | eat | drink | wear | sing
- The sun is … | hot | cold | wet | green
image_based_qa | 2 | 1/2 | Which picture goes with this one?
- tree.png | leaf.png | fish.png | ball.png | moon.png
- apple.png | mango.png | cow.png | house.png | umbrella.png
- hen.png | parrot.png | elephant.png | dog.png | cat.png

direct | 3 | 2/3 | Choose the opposite.
- big | small | tall | good | new
- hot | cold | warm | dry | sunny
- happy | sad | glad | kind | brave
- day | night | noon | week | light
direct | 3 | 2/3 | Read and answer.<br><i>Meena has a red ball. She plays with it in the garden after school.</i>
- What colour is the ball? | red | green | blue | yellow
- Where does Meena play? | in the garden | at school | on the road | at the beach
- When does she play? | after school | before school | at night
audia_based_question | 2 | 2/2 | Listen well: these words sound alike.
- tree.mp3 | tree | three | free | tea
- three.mp3 | three | tree | free | thirty

direct | 3 | 2/3 | Choose the right form.
- She … to school every day. | goes | go | going | gone
- They … playing now. | are | is | was | be
- I … my lunch an hour ago. | ate | eat | eaten | eating
- We … visit our grandmother tomorrow. | will | did | have | were
Image Based Question | 2 | 1/2 | Which sentence tells about the picture?
- elephant.png | It has a long trunk. | It can fly. | It lives in the sea. | It lays eggs.
- umbrella.png | It keeps us dry in the rain. | It shines at night. | It grows on trees. | It can swim.
- moon.png | It shines at night. | It keeps us dry in the rain. | It is sweet to eat. | It has four legs.
direct | 3 | 2/3 | Read and answer.<br><i>A thirsty crow found a pot with a little water. It dropped stones into the pot until the water rose.</i>
- What did the crow want? | water | stones | fruit | a nest
- What did it drop into the pot? | stones | leaves | sand | seeds
- Why did the water rise? | The stones filled the pot. | It rained. | The pot broke.
`);

/** Mathematics is asked in the language of the class: `t` picks the text. */
const mathematics = (t: (tamil: string, english: string) => string) =>
  levels(`
Image Based Question | 3 | 2/3 | ${t('எத்தனை பொருள்கள் உள்ளன?', 'How many things are there?')}
- two-apples.png | 2 | 1 | 3 | 4
- three-stars.png | 3 | 2 | 4 | 5
- four-balls.png | 4 | 3 | 5 | 6
- five-leaves.png | 5 | 4 | 6 | 3
direct | 2 | 1/2 | ${t('அடுத்த எண் எது?', 'Which number comes next?')}
- 3, 4, 5, … | 6 | 7 | 2 | 8
- 7, 8, … | 9 | 10 | 6 | 11
- 12, 13, … | 14 | 15 | 11 | 41
images_based_answer | 2 | 2/2 | ${t('வடிவத்தைக் கண்டுபிடி.', 'Find the shape.')}
- ${t('வட்டம்', 'circle')} | circle.png | square.png | triangle.png
- ${t('சதுரம்', 'square')} | square.png | circle.png | triangle.png
- ${t('முக்கோணம்', 'triangle')} | triangle.png | square.png | circle.png

direct | 3 | 2/3 | ${t('கூட்டுக.', 'Add.')}
- 4 + 3 | 7 | 6 | 8 | 1
- 6 + 5 | 11 | 10 | 12 | 1
- 12 + 7 | 19 | 18 | 20 | 5
- 20 + 15 | 35 | 30 | 25 | 45
direct | 2 | 1/2 | ${t('கழிக்க.', 'Subtract.')}
- 9 − 4 | 5 | 4 | 6 | 13
- 15 − 6 | 9 | 8 | 10 | 11
- 18 − 7 | 11 | 12 | 10 | 25
audia_based_question | 1 | 1/1 | ${t('ஆங்கில எண்ணைக் கேட்டுத் தேர்ந்தெடு.', 'Listen and choose the number.')}
- three.mp3 | 3 | 2 | 13 | 30
- five.mp3 | 5 | 4 | 15 | 50

direct | 3 | 2/3 | ${t('பெருக்குக.', 'Multiply.')}
- 6 × 7 | 42 | 36 | 48 | 13
- 8 × 5 | 40 | 45 | 35 | 13
- 9 × 4 | 36 | 32 | 27 | 13
- 7 × 3 | 21 | 24 | 18 | 10
image_based_qa | 2 | 2/2 | ${t('வடிவத்தின் பக்கங்களின் எண்ணிக்கைக்குச் சமமான பொருள்கள் எவை?', 'Which picture has as many things as the shape has sides?')}
- triangle.png | three-stars.png | two-apples.png | four-balls.png | five-leaves.png
- square.png | four-balls.png | three-stars.png | two-apples.png | five-leaves.png
direct | 2 | 1/2 | ${t('மிகப் பெரிய எண் எது?', 'Which number is the greatest?')}
- 345, 354, 435, 453 | 453 | 435 | 354 | 345
- 809, 890, 908, 980 | 980 | 908 | 890 | 809
- 199, 201, 210, 120 | 210 | 201 | 199 | 120

direct | 3 | 2/3 | ${t('வகுக்க.', 'Divide.')}
- 48 ÷ 6 | 8 | 7 | 9 | 6
- 63 ÷ 9 | 7 | 8 | 6 | 9
- 100 ÷ 4 | 25 | 20 | 40 | 24
direct | 2 | 1/2 | ${t('மதிப்பைக் காண்க.', 'Find the value.')}
- ½ × 18 | 9 | 6 | 8 | 12
- ¼ × 20 | 5 | 4 | 10 | 15
- ¾ × 12 | 9 | 3 | 8 | 6
direct | 2 | 1/2 | ${t('கணக்கைப் படித்து விடை காண்க.', 'Read and solve.')}
- ${t('ஒரு பேனாவின் விலை 8 ரூபாய். 3 பேனாக்களின் விலை என்ன?', 'A pen costs 8 rupees. What do 3 pens cost?')} | 24 | 11 | 16 | 32
- ${t('24 மாம்பழங்களை 4 பேர் சமமாகப் பிரித்தால் ஒருவருக்கு எத்தனை?', 'Four friends share 24 mangoes equally. How many does each get?')} | 6 | 20 | 8 | 4
`);

/**
 * Finds the levels of a subject. The medium matters for mathematics alone: the Tamil and English
 * sets are the same for both mediums.
 */
const levelsOf = (subject: number, medium: number): Question[][] => {
  if (subject === 48) return tamil;
  if (subject === 46) return english;
  // Any subject other than 48 and 46 ends up here, so a new entry in coreSubjects would get
  // mathematics until it has a branch of its own. A medium other than TAMIL gets the English
  // wording. The wording is put in before the text is split, so it must not contain a line break
  // or " | ".
  return mathematics((inTamil, inEnglish) => (medium === TAMIL ? inTamil : inEnglish));
};

/** Level groups that a class is asked: 1 for class 1, up to 4 from class 4 on. */
export const topLevel = (classId: number) => Math.min(classId, 4);

/**
 * A question-set file: subject, then level group, then questions; group 0 is the flat set, one question of each level.
 * `variants` are fields by which the app picks among questions, such as the week or the term that they are for.
 */
export function questionSet(variants: object[] = [{}]) {
  // Starts afresh with each call and is shared by all subjects and groups of that call. Ids are
  // therefore unique within one set and the same whenever it is built from the same variants, but
  // two sets reuse the same numbers.
  let lastId = 0;
  // Makes the row of one question for one class and medium. The same question gets a new id, and
  // so other option places, for each class, medium, variant and group in which it appears. The
  // variant is spread after the common fields, so a field of the same name replaces the one above
  // it, but it cannot replace `questions`.
  const row = (question: Question, medium_id: number, classId: number, variant: object) => {
    // Taken before the row is built, because the ids of the sub-questions derive from it: question
    // 12 has 120, 121, 122 and so on. That leaves room for ten; an eleventh would get 130, the
    // first id of question 13.
    const id = (lastId += 1);
    return {
      question_id: id,
      question_title: question.title,
      question_type: question.type,
      questions_to_display: question.show,
      pass_logic: question.pass,
      medium_id,
      class: classId,
      ...variant,
      questions: question.items.map((item, index) => subQuestion(id * 10 + index, item)),
    };
  };

  // Collects the rows of one level group. `pick` sees just the levels that the class has reached,
  // so class 2 hands it two levels and class 5 four. The default variant, an empty object, gives
  // one pass without added fields, while an empty list of variants gives empty groups.
  const group = (subject: number, pick: (levels: Question[][]) => Question[]) =>
    variants.flatMap((variant) =>
      [1, 2, 3, 4, 5].flatMap((classId) =>
        [TAMIL, ENGLISH].flatMap((medium) =>
          pick(levelsOf(subject, medium).slice(0, topLevel(classId))).map((question) =>
            row(question, medium, classId, variant),
          ),
        ),
      ),
    );

  // Group 0 is built before groups 1 to 4, and the subjects in the order of coreSubjects, which
  // fixes the ids. With one variant, group 0 of Tamil has 1 + 2 + 3 + 4 + 4 rows for the five
  // classes in each medium, so ids 1 to 28, and group 1 starts at 29. A level that a class has not
  // reached is undefined and counts as an empty list, so group 3 begins with class 3.
  return Object.fromEntries(
    coreSubjects.map(({ id: subject }) => [
      subject,
      {
        0: group(subject, (levels) => levels.map(([first]) => first)),
        ...Object.fromEntries(
          [1, 2, 3, 4].map((level) => [level, group(subject, (levels) => levels[level - 1] ?? [])]),
        ),
      },
    ]),
  );
}

/** The right answer stands in another place each time. */
function subQuestion(id: number, [question, right, ...wrong]: string[]) {
  // The remainder runs from 0 to the number of wrong answers, so the place exists however many
  // there are. With three wrong answers, id 10 gives place 2: the right answer comes third and is
  // named "option 3". Neighbouring sub-questions have consecutive ids, so the place moves on by
  // one.
  const place = id % (wrong.length + 1);
  const options = wrong.toSpliced(place, 0, right);
  // Questions with two wrong answers get an empty option_4, so all four fields are text. The right
  // answer is named by a label with a space, "option 3", not by the field name option_3.
  return {
    id,
    question,
    option_1: options[0],
    option_2: options[1],
    option_3: options[2] ?? '',
    option_4: options[3] ?? '',
    correct_answer: `option ${place + 1}`,
  };
}
