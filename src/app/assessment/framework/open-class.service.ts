import { inject, Injectable } from '@angular/core';
import { Code, Row } from '../../core/http/envelope';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { ClassKey } from './queue-rules';

/** A pupil of an opened class, with the state of the assessment; the other fields travel along unchanged. */
export interface ClassPupil extends Row {
  user_id: Code;
  assess_id: Code;
  name?: Code;
  gender?: Code;
  isAssessed?: boolean;
  isSkipped?: boolean;
}

/** What a class selection hands to the pages that assess the class. */
export interface OpenClass<P extends ClassPupil = ClassPupil> extends Row {
  studentlist: P[];
}

/** Keeps the class that is being assessed, one for each kind of assessment. */
@Injectable({ providedIn: 'root' })
export class OpenClassService {
  private readonly store = inject(KeyValueStoreService);

  open(key: ClassKey, chosen: OpenClass): Promise<void> {
    return this.store.set(key, chosen);
  }

  read<C extends OpenClass>(key: ClassKey): Promise<C | null> {
    return this.store.getData<C>(key);
  }

  /** Changes pupils in place: by now it may be another class, and more pupils than a page shows. */
  update<P extends ClassPupil>(key: ClassKey, change: (pupil: P) => P): Promise<void> {
    return this.store.update<OpenClass<P> | null>(
      key,
      (stored) => stored && { ...stored, studentlist: stored.studentlist.map(change) },
    );
  }
}
