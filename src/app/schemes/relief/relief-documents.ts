const DIED = '3';

/** The documents of an application, each with the cases that need it. */
const DOCUMENTS: [name: string, label: string, type?: 'student' | 'parent' | 'both', death?: boolean][] = [
  ['dropOutFile', 'Death Certificate', 'both', true],
  ['legalheirFile', 'Legal Heir Certificate', 'both', true],
  ['FIRFile', 'FIR', 'both', true],
  ['PostMortemFile', 'Post Mortem Report', 'both', true],
  ['WidowFile', 'Widow Certificate', 'parent', true],
  ['EduFile', 'Educational Certificate Signed By Head Master,Class Teacher', 'student', true],
  ['WoundFile', 'Wound Certificate from civil/Assistant surgeon', 'student', false],
  ['MedicalFile', 'Medical Certificate from civil/Assistant surgeon', 'parent', false],
  ['StuAadharFile', 'Student Aadhar Proof'],
  ['parentAadharFile', "living parent/Guardian's Aadhar Proof", 'parent'],
  ['RationFile', 'Student Ration/Family Card Proof'],
  ['SignFile', 'Educational Certificate Signed By HM', 'parent'],
  ['LivingparentFile', 'Declaration By Currently living parent', 'parent'],
  ['freezeFile', 'Proof of Income freeze', 'parent'],
  ['IncomeFile', 'Income Certificate', 'parent'],
  ['DepositFile', 'Application for Fixed Deposit', 'parent'],
  ['PassBookFile', 'Bank Pass Book Front page'],
  ['OtherFile', 'Other Attachments'],
];

export function documentsFor(studenttype: string | undefined, injurytype: string | undefined) {
  const isKnown = studenttype === 'student' || studenttype === 'parent';
  return DOCUMENTS.filter(([, , type, death]) => {
    const isMeant = !type || type === studenttype || (type === 'both' && isKnown);
    return isMeant && (death === undefined || death === (injurytype === DIED));
  }).map(([name, label]) => ({ name, label }));
}
