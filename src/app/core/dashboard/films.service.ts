import { inject, Injectable } from '@angular/core';
import { UlorService } from '../api/ulor.service';
import { openOutside } from '../device/outside';
import { DataService } from '../http/data.service';
import { Code } from '../http/envelope';
import { UserSessionService } from '../session/user-session.service';
import { AppEnvironment } from '../settings/app-environment';
import { SqliteDbService } from '../storage/sqlite-db.service';

export interface Film {
  /** Of a film as fetched; one read from the local table carries `movie_id`. */
  id?: Code;
  movie_id?: Code;
  menu_img: string;
  popup_img: string;
  site_link: string;
}

/** The film that the department recommends at the moment. */
@Injectable({ providedIn: 'root' })
export class FilmsService {
  private readonly data = inject(DataService);
  private readonly environment = inject(AppEnvironment);
  private readonly session = inject(UserSessionService);
  private readonly sqliteDB = inject(SqliteDbService);
  private readonly ulorService = inject(UlorService);

  async fetch(): Promise<Film | undefined> {
    const file = await this.data.getRecord<{ schoolapp_movie?: Film[] }>(
      `${this.environment.dataCdnUrl}schoolapp_movie.json`,
    );
    const film = file?.schoolapp_movie?.[0];
    if (film) {
      const values = [null, film.id, film.menu_img, film.popup_img, film.site_link];
      await this.sqliteDB.insert('INSERT INTO movieScreenlist VALUES (?, ?, ?, ?, ?)', values);
    }
    return film;
  }

  /** The film that was fetched last, else a newly fetched one. */
  async current(): Promise<Film | undefined> {
    const known = await this.sqliteDB.getDataLocalDB('SELECT * FROM movieScreenlist ORDER BY Id DESC LIMIT 1');
    return (known?.rows[0] as Film | undefined) ?? this.fetch();
  }

  watch(film: Film) {
    openOutside(film.site_link);
    const records = { user_id: this.session.ulor_user_id(), movie_id: film.movie_id ?? film.id };
    this.ulorService.saveMovieScreening({ records });
  }
}
