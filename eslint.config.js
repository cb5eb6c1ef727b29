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

const restricted = (others) => ({
  'no-restricted-imports': [
    'error',
    {
      paths: [
        {
          name: '@ionic/angular/modal-controller',
          message: 'DialogController in core/ui is the one that is provided.',
        },
        {
          name: '@ionic/angular',
          message: "Import '@ionic/angular/ion-…' or '…-controller': this one loads it all at start.",
        },
      ],
      patterns: others.map((other) => ({ group: [`**/../${other}/**`] })),
    },
  ],
});
const assessments = ['baseline', 'formative', 'summative', 'reports'];

/** Imports run one way: a subsystem uses core and itself, never another subsystem; core uses none. */
const rooms = [
  { files: ['src/**/*.ts'], rules: restricted([]) },
  ...['core', ...subsystems].map((room) => ({
    files: [`src/app/${room}/**/*.ts`],
    rules: restricted(subsystems.filter((other) => other !== room)),
  })),
  ...assessments.map((room) => ({
    files: [`src/app/assessment/${room}/**/*.ts`],
    rules: restricted([...subsystems, ...assessments].filter((other) => other !== room && other !== 'assessment')),
  })),
];

export default defineConfig(
  globalIgnores(['.*.mjs', 'dist/', '.angular/', 'android/', 'ios/', 'test-results/', 'playwright-report/']),
  {
    files: ['**/*.ts'],
    extends: [eslint.configs.recommended, tseslint.configs.recommended, tseslint.configs.stylistic],
    rules: {
      '@typescript-eslint/no-explicit-any': 'off',
      '@typescript-eslint/no-non-null-assertion': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { ignoreRestSiblings: true }],
      'no-empty-pattern': 'off',
      'no-restricted-syntax': [
        'error',
        {
          selector:
            'CallExpression[callee.property.name=/^navigate(Forward|Back|Root)$/][arguments.0.type!="ArrayExpression"] > ObjectExpression > Property[key.name="queryParams"]',
          message:
            "Give the path in a list: then what has no value is left out of the address, instead of 'undefined'.",
        },
      ],
    },
  },
  {
    files: ['src/**/*.ts'],
    extends: [angular.configs.tsRecommended],
    processor: angular.processInlineTemplates,
    rules: {
      '@angular-eslint/component-class-suffix': 'off',
      '@angular-eslint/component-selector': [
        'error',
        { type: ['element', 'attribute'], prefix: 'app', style: 'kebab-case' },
      ],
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
  { files: ['src/app/core/ui/dialog-controller.ts'], rules: { 'no-restricted-imports': 'off' } },
  prettier,
);
