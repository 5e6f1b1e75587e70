import { porConstruir } from "../canal.ts";

/** Las tarjetas de una familia: las que vencen, las nuevas y las que aún saldrán hoy sin pasar del tope. */
export interface RecuentoDeFamilia {
  readonly vencen: number;
  readonly nuevas: number;
  readonly saldran: number;
  readonly tope: number;
}

export interface ResumenDeRepaso extends RecuentoDeFamilia {
  readonly total: number;
  readonly hechasHoy: number;
  /** Tarjetas distintas repasadas hoy. */
  readonly tarjetasHoy: number;
  readonly manana: number;
  readonly vocabulario: RecuentoDeFamilia;
  readonly verbos: RecuentoDeFamilia;
  readonly materias: RecuentoDeFamilia;
  readonly oposiciones: RecuentoDeFamilia;
}

export const repaso = {
  resumen: porConstruir<() => ResumenDeRepaso>("repaso:resumen"),
  estadisticas: porConstruir("repaso:estadisticas"),
  hoy: porConstruir("repaso:hoy"),
  terminar: porConstruir("repaso:terminar"),
  una: porConstruir("repaso:una"),
  comoQuedaria: porConstruir("repaso:como-quedaria"),
  contestar: porConstruir("repaso:contestar"),
  listar: porConstruir("repaso:listar"),
  suspender: porConstruir("repaso:suspender"),
  eliminar: porConstruir("repaso:eliminar"),
  crear: porConstruir("repaso:crear"),
  cuantasDeApunte: porConstruir("repaso:cuantas-de-apunte"),
  deApunte: porConstruir("repaso:de-apunte"),
  loQueSeResiste: porConstruir("repaso:lo-que-se-resiste"),
  sesionQueSeResiste: porConstruir("repaso:sesion-que-se-resiste"),
  dePregunta: porConstruir("repaso:de-pregunta"),
  corto: porConstruir("repaso:corto"),
};
