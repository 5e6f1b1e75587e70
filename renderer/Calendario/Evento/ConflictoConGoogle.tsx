import { useCallback, useId, useState } from "react";
import type { Evento, VersionDeGoogle } from "../../../bridge/contrato/eventos.ts";
import { diaDeUnaFecha, horaLocal } from "../../../comun/tiempo/fechas.ts";
import { hacerConAviso } from "../../almacenes/index.ts";
import { Boton, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { diaSinAno } from "../decirElDia.ts";
import estilos from "./EditorDeEvento.module.css";

interface Props {
  readonly evento: number;
  readonly alElegir: () => void;
}

const VERSIONES = [
  {
    cual: "orvela",
    rotulo: "Quedarme con lo de aquí",
    hecho: "Se queda lo de aquí. Sube a Google en la siguiente sincronización.",
  },
  { cual: "google", rotulo: "Quedarme con lo de Google", hecho: "Se queda lo de Google." },
] as const satisfies readonly { readonly cual: Evento["origen"]; readonly rotulo: string; readonly hecho: string }[];

export function ConflictoConGoogle({ evento, alElegir }: Props) {
  const explicacion = useId();
  const [eligiendo, ponerEligiendo] = useState<Evento["origen"] | null>(null);
  const { datos: deGoogle, fallo } = usarLectura(
    useCallback(async () => contarLaVersion(await orvela.eventos.versionDeGoogle(evento)), [evento]),
  );
  const elegir = async ({ cual, hecho }: (typeof VERSIONES)[number]) => {
    if (eligiendo !== null) return;
    ponerEligiendo(cual);
    const elegido = await hacerConAviso(() => orvela.eventos.resolverConflicto(evento, cual), hecho);
    ponerEligiendo(null);
    if (elegido) alElegir();
  };
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex -- el foco al abrir: en un botón, un Intro de más elegiría
    <section tabIndex={0} className={estilos.conflicto} aria-label="Sin resolver" aria-describedby={explicacion}>
      <p id={explicacion}>
        Este evento cambió aquí y en tu Google Calendar a la vez. ORVELA no ha elegido: hasta que elijas, ni se sube lo
        de aquí ni se trae lo de allí. Si lo cambias aquí y guardas, eliges lo de aquí.
      </p>
      <p role="status">
        {fallo === null ? (deGoogle ?? "Mirando qué dice Google…") : `No se ha podido ver qué dice Google: ${fallo}`}
      </p>
      <div className={`fila ${estilos.ratos}`}>
        {VERSIONES.map((version) => (
          <Boton key={version.cual} cargando={eligiendo === version.cual} onClick={() => void elegir(version)}>
            {version.rotulo}
          </Boton>
        ))}
      </div>
    </section>
  );
}

function contarLaVersion(version: VersionDeGoogle | null): string {
  if (!version) return "En Google se ha borrado.";
  const { titulo, inicio, fin, todo_el_dia: todoElDia, lugar, descripcion } = version;
  const cuando = (fecha: string) => diaSinAno(diaDeUnaFecha(fecha)) + (todoElDia ? "" : `, ${horaLocal(fecha)}`);
  const dicho = [
    `En Google dice «${titulo}»`,
    `Empieza: ${cuando(inicio)}`,
    fin !== null && fin !== inicio && `Acaba: ${cuando(fin)}`,
    lugar && `Lugar: ${lugar}`,
    descripcion && `Descripción: ${descripcion}`,
  ];
  return `${dicho.filter(Boolean).join(". ")}.`;
}
