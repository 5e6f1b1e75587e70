import { useCallback, useEffect } from "react";
import type { Examen, ResultadoDeExamen } from "../../../bridge/contrato/examenes.ts";
import { Boton, Esqueleto, Losa, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { abrirExamen } from "./abrirExamen.ts";
import estilos from "./HacerExamen.module.css";
import { SalaDeExamen } from "./SalaDeExamen.tsx";
import { SeAcaboElTiempo } from "./SeAcaboElTiempo.tsx";

interface Props {
  readonly examen: Examen;
  readonly alDejarlo: () => void;
  readonly alCorregir: (resultado: ResultadoDeExamen) => void;
}

/** Un examen o una práctica: lo abre por donde iba. */
export function HacerExamen({ examen: { id, modo }, alDejarlo, alCorregir }: Props) {
  const { datos: abierto, fallo, recargar } = usarLectura(useCallback(() => abrirExamen(id), [id]));

  // Se deje como se deje, lo contestado en inglés y sin comprobar deja de tapar sus preguntas en el banco.
  useEffect(() => {
    if (modo !== "practica") return;
    return () => void orvela.examenes.salirDeLaPractica(id).catch(() => {});
  }, [id, modo]);

  if (abierto) {
    const Pantalla = abierto.caducado ? SeAcaboElTiempo : SalaDeExamen;
    return <Pantalla {...abierto} alDejarlo={alDejarlo} alCorregir={alCorregir} />;
  }
  if (fallo === null) return <Esqueleto alto={360} radio={20} rotulo="Abriendo el examen" />;
  return (
    <Losa titulo="No se ha podido abrir el examen">
      <p>{fallo}</p>
      <div className={estilos.botones}>
        <Boton variante="primario" onClick={recargar}>
          Reintentar
        </Boton>
        <Boton variante="fantasma" onClick={alDejarlo}>
          Volver
        </Boton>
      </div>
    </Losa>
  );
}
