import { useCallback } from "react";
import { Boton, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import type { ClaveDePestana } from "../pestanas.ts";
import estilos from "../Oposiciones.module.css";

interface Props {
  readonly clave: string;
  readonly irA: (pestana: ClaveDePestana) => void;
}

const DONDE_ESPERAN = [
  { que: "examen", pestana: "examenes" },
  { que: "simulacro", pestana: "simulacro" },
  { que: "supuesto", pestana: "supuestos" },
] as const;

const leerLasQueHay = (clave: string) =>
  Promise.all(
    DONDE_ESPERAN.map(async (donde) => ({
      ...donde,
      titulo: (await orvela.oposiciones.enCurso({ clave, que: donde.que }))?.prueba.titulo,
    })),
  );

/** Cada una espera en su pestaña, y quien vuelve otro día no tiene por qué acordarse de en cuál. */
export function PruebasAMedias({ clave, irA }: Props) {
  const { datos } = usarLectura(useCallback(() => leerLasQueHay(clave), [clave]));
  return datos
    ?.filter(({ titulo }) => titulo !== undefined)
    .map(({ que, pestana, titulo }) => (
      <div key={que} className={estilos.fila}>
        <p>
          Tienes un {que} a medias: <strong>{titulo}</strong>.
        </p>
        <Boton tamano="sm" onClick={() => irA(pestana)}>
          Ir al {que}
        </Boton>
      </div>
    ));
}
