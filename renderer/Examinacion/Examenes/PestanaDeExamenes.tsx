import { TarjetaDeMontar } from "../Montar/TarjetaDeMontar.tsx";
import type { PropsDePestana } from "../sala.ts";
import { ListaDeExamenes } from "./ListaDeExamenes.tsx";

export const PestanaDeExamenes = ({ datos: { examenes, paraExamenes, enCurso }, acciones }: PropsDePestana) => (
  <>
    <TarjetaDeMontar
      preguntas={paraExamenes}
      enCurso={enCurso}
      alMontar={() => acciones.montar()}
      alSeguir={acciones.abrir}
      alDejar={acciones.dejar}
    />
    <ListaDeExamenes examenes={examenes} acciones={acciones} />
  </>
);
