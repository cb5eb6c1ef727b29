import eslint from '@eslint/js';
import angular from 'angular-eslint';
import prettier from 'eslint-config-prettier';
import { defineConfig, globalIgnores } from 'eslint/config';
import tseslint from 'typescript-eslint';

const subsystems = [
  'art',
  'assessment',
  'attendance',
  'forms',
  'health',
  'library',
  'literacy',
  'oosc',
  'schemes',
  'sports',
  'staff',
  'training',
  'volunteer',
];

/** Imports run one way: a subsystem uses core and itself, never another subsystem; core uses none. */
const rooms = [
  ...['core', ...subsystems].map((room) => ({
    files: [`src/app/${room}/**/*.ts`],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: subsystems.filter((other) => other !== room).map((other) => ({ group: [`**/../${other}/**`] })) },
      ],
    },
  })),
  ...['baseline', 'formative', 'summative', 'reports'].map((room, _, all) => ({
    files: [`src/app/assessment/${room}/**/*.ts`],
    rules: {
      'no-restricted-imports': [
        'error',
        {
          patterns: [
            ...subsystems.filter((other) => other !== 'assessment'),
            ...all.filter((other) => other !== room),
          ].map((other) => ({ group: [`**/../${other}/**`] })),
        },
      ],
    },
  })),
];

export default defineConfig(
  globalIgnores(['dist/', '.angular/', 'android/', 'ios/', 'test-results/', 'playwright-report/']),
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-non-null-assertion': 'off',
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/component-selector': ['error', { type: 'element', prefix: 'app', style: 'kebab-case' }],
    },
  },
  {
    files: ['src/**/*.html'],
    extends: [angular.configs.templateRecommended, angular.configs.templateAccessibility],
    rules: {
      '@angular-eslint/template/label-has-associated-control': [
        'error',
        { controlComponents: ['ion-input', 'ion-textarea', 'ion-select', 'app-picker'] },
      ],
    },
  },
  {
    files: ['**/*.js', '**/*.mjs'],
    extends: [eslint.configs.recommended],
    languageOptions: { globals: { process: 'readonly', console: 'readonly', URL: 'readonly', setTimeout: 'readonly' } },
  },
  ...rooms,
  prettier,
);
