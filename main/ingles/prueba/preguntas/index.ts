import { AREAS_DE_LA_PRUEBA, type AreaDeLaPrueba } from "../../../../bridge/contrato/ingles.ts";
import { NIVELES_MCER, type NivelMcer } from "../../../../comun/idioma.ts";
import { A1 } from "./a1.ts";
import { A2 } from "./a2.ts";
import { B1 } from "./b1.ts";
import { B2 } from "./b2.ts";
import { C1 } from "./c1.ts";
import { C2 } from "./c2.ts";
import type { PreguntaDeLaPrueba, PreguntasDeUnNivel } from "./tipos.ts";

export interface ItemDeLaPrueba extends PreguntaDeLaPrueba {
  /** «b1-g-2»: su nivel, su área y su número. Con ella se guarda lo contestado. */
  readonly clave: string;
  readonly nivel: NivelMcer;
  readonly area: AreaDeLaPrueba;
}

const POR_NIVEL: Readonly<Record<NivelMcer, PreguntasDeUnNivel>> = { A1, A2, B1, B2, C1, C2 };

export const PREGUNTAS_DE_LA_PRUEBA: readonly ItemDeLaPrueba[] = NIVELES_MCER.flatMap((nivel) =>
  AREAS_DE_LA_PRUEBA.flatMap((area) =>
    POR_NIVEL[nivel][area].map((pregunta, i) => ({
      ...pregunta,
      clave: `${nivel.toLowerCase()}-${area[0]}-${i + 1}`,
      nivel,
      area,
    })),
  ),
);

export const itemDelBanco = (clave: string): ItemDeLaPrueba | null =>
  PREGUNTAS_DE_LA_PRUEBA.find((item) => item.clave === clave) ?? null;
