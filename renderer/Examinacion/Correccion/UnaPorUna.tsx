import { useState } from "react";
import type { RespuestaCorregida as Respuesta, ResultadoDelTema } from "../../../bridge/contrato/examenes.ts";
import { Boton, Losa } from "../../kit/index.ts";
import estilos from "./CorreccionDelExamen.module.css";
import { RespuestaCorregida } from "./RespuestaCorregida.tsx";
import { estaContestada, estaFallada } from "./textosDeLaCorreccion.ts";
import type { EnElRepaso } from "./usarPaseAlRepaso.ts";

interface Props {
  readonly respuestas: readonly Respuesta[];
  readonly porTema: readonly ResultadoDelTema[];
  readonly repaso: EnElRepaso;
  readonly alReportar: (respuesta: Respuesta) => void;
}

const FILTROS = [
  { clave: "todas", titulo: "Todas", entra: () => true, vacio: "No hay ninguna." },
  { clave: "falladas", titulo: "Falladas", entra: estaFallada, vacio: "No has fallado ninguna." },
  {
    clave: "en_blanco",
    titulo: "En blanco",
    entra: (respuesta: Respuesta) => !estaContestada(respuesta),
    vacio: "No has dejado ninguna en blanco.",
  },
  {
    clave: "para_revisar",
    titulo: "Para revisar",
    entra: (respuesta: Respuesta) => respuesta.para_revisar,
    vacio: "No hay ninguna.",
  },
] as const;

export function UnaPorUna({ respuestas, porTema, repaso, alReportar }: Props) {
  const [clave, filtrar] = useState<(typeof FILTROS)[number]["clave"]>("todas");
  const [agrupadas, agrupar] = useState(false);
  const { entra, vacio } = FILTROS.find((filtro) => filtro.clave === clave)!;
  const elegidas = respuestas.filter(entra);
  const hayMarcadas = respuestas.some((una) => una.para_revisar);

  const lista = (unas: readonly Respuesta[]) => (
    <ol className={estilos.respuestas}>
      {unas.map((respuesta) => (
        <RespuestaCorregida
          key={respuesta.respuesta_id}
          respuesta={respuesta}
          repaso={repaso}
          alReportar={() => alReportar(respuesta)}
        />
      ))}
    </ol>
  );
  return (
    <Losa
      titulo="Una por una"
      nivel={3}
      accion={
        <Boton tamano="sm" activo={agrupadas} onClick={() => agrupar(!agrupadas)}>
          Agrupadas por tema
        </Boton>
      }
    >
      <div role="group" aria-label="Qué preguntas ver" className={estilos.filtros}>
        {FILTROS.filter((filtro) => filtro.clave !== "para_revisar" || hayMarcadas).map((filtro) => (
          <Boton key={filtro.clave} tamano="sm" activo={filtro.clave === clave} onClick={() => filtrar(filtro.clave)}>
            {filtro.titulo} ({respuestas.filter(filtro.entra).length})
          </Boton>
        ))}
      </div>
      {elegidas.length === 0 && <p>{vacio}</p>}
      {agrupadas
        ? agruparPorTema(elegidas, porTema).map(([tema, suyas]) => (
            <section key={tema} className={estilos.grupo}>
              <h4>{describirGrupo(suyas)}</h4>
              {lista(suyas)}
            </section>
          ))
        : lista(elegidas)}
    </Losa>
  );
}

/** En el orden en que se cuentan los temas. */
function agruparPorTema(respuestas: readonly Respuesta[], porTema: readonly ResultadoDelTema[]) {
  const puesto = (tema: number | null) => porTema.findIndex(({ tema_id }) => tema_id === tema);
  return [...Map.groupBy(respuestas, ({ tema_id }) => tema_id)].sort(([a], [b]) => puesto(a) - puesto(b));
}

function describirGrupo(respuestas: readonly Respuesta[]): string {
  const cuentan = respuestas.filter((una) => una.cuenta_en_la_nota);
  const bien = cuentan.filter(({ acertada }) => acertada).length;
  return `${respuestas[0]!.tema_titulo ?? "Sin tema"} · ${bien} de ${cuentan.length} bien`;
}
