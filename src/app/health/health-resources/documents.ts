/** The documents in the order in which they are offered. */
export const resourseList = [
  { name: 'RBSK English Book', file: 'RBSK_English_Book_Module.pdf' },
  { name: 'RBSK Tamil Book', file: 'RBSK_Tamil_Book_Module.pdf' },
  { name: 'Promotion of safe use of Internet', file: 'Module_11_Promotion_of_safe_use_of_Internet.pptx' },
  { name: 'Emotional Wellbeing and Mental Health', file: 'Module_2_Emotional_Wellbeing_and_Mental_Health.pptx' },
  { name: 'Growing up healthy', file: 'Module_1_Growing_up_healthy.pptx' },
  { name: 'Foot measurement', file: 'Foot_measurement.pdf' },
  { name: 'Injuries and Violence', file: 'Module_10_Injuries_and_Violence.pptx' },
  { name: 'Reproductive Heath and HIV prevention SC', file: 'Module_9_Reproductive_Heath_and_HIV_prevention_SC.pptx' },
  { name: 'Promoting Healthy Lifestyle', file: 'Module_8_Promoting_Healthy_Lifestyle.pptx' },
  { name: 'Substance abuse', file: 'Module_7_Substance_abuse.pptx' },
  { name: 'Nutrition Health and Sanitation', file: 'Module_6_Nutrition_Health_and_Sanitation.pptx' },
  { name: 'Gender equality', file: 'Module_5_Gender_equality.pptx' },
  { name: 'Values and Citizenship', file: 'Module_4_Values_and_Citizenship.pptx' },
  { name: 'Interpersonal relationships', file: 'Module_3_Interpersonal_relationships.pptx' },
  { name: 'Teacher Screening Questions', file: 'Teacher_Screening_Questions.pdf' },
  {
    name: 'Resources for Teachers regarding Child health and Wellbeing',
    file: 'Resources_for_Teachers_regarding_Child_health_and_Wellbeing.pdf',
  },
] as const;
