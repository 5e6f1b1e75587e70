/*
 * Assembles the language tab from one combined read and hands each panel its slice of the data.
 * Changes travel the other way: a panel calls its callback, the action runs, and then everything
 * is read again, so the panels show what was stored rather than what was asked for. The test panel
 * gets the re-read itself, since it makes its own requests and needs the tab refreshed when it
 * ends.
 */
import type { ClaveDeAjusteEscribible } from "../../../bridge/contrato/ajustes.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Esqueleto, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { ComoSeTraduce } from "./ComoSeTraduce.tsx";
import { ComoVaTuNivel } from "./ComoVaTuNivel.tsx";
import { CuantoIngles } from "./CuantoIngles.tsx";
import { CurvaDeNivel } from "./CurvaDeNivel.tsx";
import { PruebaDeNivel } from "./PruebaDeNivel.tsx";
import { TuNivel } from "./TuNivel.tsx";
import { VocabularioEnElRepaso } from "./VocabularioEnElRepaso.tsx";

/**
 * The two reads travel together: if either fails, the whole read fails. The order of the pair is
 * the one destructured further down as `estado` and `nivel`.
 */
const leerElIngles = () => Promise.all([orvela.ingles.estado(), orvela.ingles.nivel()]);

/** Cuánto inglés asoma en el programa, y a qué nivel. */
export function PestanaIdioma() {
  const { datos, fallo, releer } = usarLectura(leerElIngles);
  // The re-read waits for the action; started in parallel, it could bring back the old values.
  const hacer = async (accion: () => Promise<unknown>) => {
    await hacerConAviso(accion);
    await releer();
  };
  // Settings are written as strings, which is why the automatic rise goes in as "1" or "0" and the
  // daily cap as text.
  const poner = (clave: ClaveDeAjusteEscribible, valor: string) => hacer(() => orvela.ajustes.escribir(clave, valor));

  // Checked before the data, so a failed read replaces the panels with its message instead of
  // leaving the placeholder up.
  if (fallo !== null) {
    return (
      <Losa titulo="Idioma" pie="No se ha podido leer el estado del inglés.">
        <p role="alert">{fallo}</p>
      </Losa>
    );
  }
  if (!datos) return <Esqueleto alto={window.innerHeight * 0.6} rotulo="Leyendo tu nivel de inglés" />;
  const [estado, nivel] = datos;
  return (
    <>
      <CuantoIngles modo={estado.modo} alElegir={(modo) => poner("idioma_modo", modo)} />
      <TuNivel
        nivel={nivel}
        objetivo={estado.objetivo}
        alPonerNivel={(elegido) => hacer(() => orvela.ingles.ponerNivel(elegido))}
        alPonerObjetivo={(objetivo) => poner("ingles_objetivo", objetivo)}
      />
      <PruebaDeNivel enCurso={nivel.pruebaEnCurso} alTerminar={releer} />
      <ComoVaTuNivel
        nivel={nivel}
        recargar={releer}
        alPonerSubida={(sola) => poner("ingles_subida_automatica", sola ? "1" : "0")}
      />
      <CurvaDeNivel curva={nivel.curva} />
      <VocabularioEnElRepaso estado={estado} alPonerTope={(tope) => poner("ingles_repaso_tope_diario", tope)} />
      <ComoSeTraduce hayClave={estado.hayClave} />
    </>
  );
}
