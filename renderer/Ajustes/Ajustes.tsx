import { type ComponentType, useEffect, useState } from "react";
import { AnclaSenalada, Pestanas } from "../kit/index.ts";
import { EnSuTurno, usarTurnos } from "../piezas/turnos/index.ts";
import { orvela } from "../puente.ts";
import estilos from "./Ajustes.module.css";
import { BuscadorDeAjustes } from "./Buscador/BuscadorDeAjustes.tsx";
import type { EntradaDelIndice } from "./Buscador/indice.ts";
import { pestanas } from "./pestanas.ts";
import { usarPestana } from "./usarPestana.ts";

const DURACION_DE_LA_SENAL = 6000;
const DISPONIBLES = orvela.entorno.musicaDisponible ? (["siempre", "musica"] as const) : (["siempre"] as const);

export function Ajustes() {
  const [senalada, senalar] = useState<Pick<EntradaDelIndice, "ancla"> | null>(null);
  const [actual, ponerActual] = usarPestana(senalar);

  useEffect(() => {
    if (!senalada) return;
    const fin = setTimeout(() => senalar(null), DURACION_DE_LA_SENAL);
    return () => clearTimeout(fin);
  }, [senalada]);

  const elegir = ({ pestana, ancla }: EntradaDelIndice) => {
    ponerActual(pestana);
    senalar({ ancla });
  };
  const cambiar = (clave: typeof actual) => {
    ponerActual(clave);
    senalar(null);
  };
  return (
    <div className={estilos.pagina}>
      <BuscadorDeAjustes disponibles={DISPONIBLES} alElegir={elegir} />
      <Pestanas pestanas={pestanas} actual={actual} alCambiar={cambiar} etiqueta="Secciones de Ajustes" />
      <div
        key={actual}
        role="tabpanel"
        id={`panel-${actual}`}
        aria-labelledby={`pest-${actual}`}
        className={estilos.panel}
      >
        <AnclaSenalada value={senalada}>
          <Losas cuales={pestanas.find(({ clave }) => clave === actual)?.losas ?? []} todas={senalada !== null} />
        </AnclaSenalada>
      </div>
    </div>
  );
}

interface PropsDeLasLosas {
  readonly cuales: readonly ComponentType[];
  /** Se va a una de ellas: tiene que estar ya. */
  readonly todas: boolean;
}

/** De arriba abajo, para que ninguna empuje a la que se iba a pulsar. */
function Losas({ cuales, todas }: PropsDeLasLosas) {
  const { seVen, alLlegar } = usarTurnos(cuales.map((_, i) => String(i)));
  const [hastaElFinal, ponerHastaElFinal] = useState(todas);
  if (todas && !hastaElFinal) ponerHastaElFinal(true);
  return cuales.slice(0, hastaElFinal ? undefined : seVen).map((Losa, i) => (
    <EnSuTurno key={i} id={String(i)} alLlegar={alLlegar}>
      <Losa />
    </EnSuTurno>
  ));
}
