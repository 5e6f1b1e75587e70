import { useEffect, useState } from "react";
import { AnclaSenalada, Pestanas } from "../kit/index.ts";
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
          {pestanas
            .find(({ clave }) => clave === actual)
            ?.losas.map((Losa, i) => (
              <Losa key={i} />
            ))}
        </AnclaSenalada>
      </div>
    </div>
  );
}
