import type { EstadisticaDeTema, NotaDelHistorial, RejillaDeSemanas } from "../../../bridge/contrato/progreso.ts";
import { Vacio } from "../../kit/index.ts";
import { EnQueFallas } from "./EnQueFallas.tsx";
import { SemanaASemana } from "./SemanaASemana.tsx";
import { TemarioDominado } from "./TemarioDominado.tsx";
import { TusNotas } from "./TusNotas.tsx";

interface Props {
  readonly evolucion: readonly NotaDelHistorial[];
  readonly radar: readonly EstadisticaDeTema[];
  readonly calor: RejillaDeSemanas;
  readonly alMontar: (tema: EstadisticaDeTema) => void;
}

/** Lo que dicen los exámenes corregidos: las notas, los temas que fallan y cómo ha ido cada uno. */
export function ComoVas({ evolucion, radar, calor, alMontar }: Props) {
  if (evolucion.length === 0 && radar.length === 0) {
    return (
      <Vacio
        icono="control"
        titulo="Todavía no hay de dónde sacar conclusiones"
        texto="Cuando hagas exámenes, aquí se verá cómo evolucionan tus notas y en qué temas fallas más."
      />
    );
  }
  return (
    <>
      {evolucion.length > 0 && <TusNotas evolucion={evolucion} />}
      <EnQueFallas radar={radar} alMontar={alMontar} />
      {calor.filas.length > 0 && <SemanaASemana calor={calor} radar={radar} />}
      <TemarioDominado />
    </>
  );
}
