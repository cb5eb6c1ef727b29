import { inject, Injectable, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { rowsOf } from '../../core/http/envelope';
import { isId } from '../common/books';
import { ClassSection, ClassShelfService } from '../common/class-shelf.service';

/** A class keeps its books for two weeks: until then none is passed on or taken away. */
@Injectable()
export class Fortnight {
  private readonly ulorService = inject(UlorService);
  private readonly classShelf = inject(ClassShelfService);

  /** Undefined until it is known. */
  readonly isRunning = signal<boolean | undefined>(undefined);
  private latest: Promise<boolean | undefined> = Promise.resolve(undefined);

  begin(section: ClassSection) {
    this.isRunning.set(undefined);
    void this.read(section);
  }

  /** Right before books move. Where it was running or not known, the server is asked again: it may be over by now. */
  async isStillRunning(section: ClassSection): Promise<boolean | undefined> {
    return (await this.latest) === false ? false : this.read(section);
  }

  private read(section: ClassSection): Promise<boolean | undefined> {
    const asked = this.ulorService
      .LibrCrntWkData(...this.classShelf.of(section))
      .then((answer) => answer && isId(rowsOf(answer)[0]?.Id));
    this.latest = asked;
    void asked.then((isRunning) => this.latest === asked && this.isRunning.set(isRunning));
    return asked;
  }
}
