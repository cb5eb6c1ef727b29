/** The pretend state: districts, and blocks numbered after their district. */
export const districts = [
  { id: 1, name: 'Kurinji', tamil_name: 'குறிஞ்சி', blocks: ['Thenmalai', 'Kunnam', 'Aruviyur'] },
  { id: 2, name: 'Mullai', tamil_name: 'முல்லை', blocks: ['Kaadupatti', 'Mullaivanam'] },
  { id: 3, name: 'Marutham', tamil_name: 'மருதம்', blocks: ['Vayalur', 'Nelliyampadi', 'Aatrupalayam'] },
  { id: 4, name: 'Neithal', tamil_name: 'நெய்தல்', blocks: ['Kadalur Pattinam', 'Uppalam'] },
  { id: 5, name: 'Paalai', tamil_name: 'பாலை', blocks: ['Manalmedu', 'Senkadu'] },
];

export const blocks = districts.flatMap(({ id, blocks }) =>
  blocks.map((name, index) => ({ id: id * 10 + index + 1, district_id: id, name })),
);
