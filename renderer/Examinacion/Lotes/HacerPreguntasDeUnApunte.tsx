import { useCallback, useState } from "react";
import { AlmacenDeNavegacion, AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, Icono, Losa, usarLectura } from "../../kit/index.ts";
import { AvisoDeModoDegradado, usarAlAcabar } from "../../piezas/index.ts";
import {
  CUANTAS_POR_LOTE,
  FaltaLaInteligencia,
  FUNCIONES_DE_LAS_PREGUNTAS,
  ParteDelApunte,
  PrecioDeLasPreguntas,
  seEstaEscribiendo,
  usarInteligencia,
  usarPedidoDePreguntas,
  usarRedaccion,
} from "../../piezas/redaccion/index.ts";
import { orvela } from "../../puente.ts";
import { EditorDeCuota } from "./EditorDeCuota.tsx";
import estilos from "./Lotes.module.css";
import { LoQueSeLePide } from "./LoQueSeLePide.tsx";
import { ResultadoDelLote } from "./ResultadoDelLote.tsx";

interface Props {
  /** Ha terminado un lote: en el banco hay preguntas que antes no estaban. */
  readonly alTerminar: () => unknown;
}

/** Pide preguntas de un apunte y cuenta cómo ha ido el último lote, también el que se pidió desde la Biblioteca. */
export function HacerPreguntasDeUnApunte({ alTerminar }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [asignatura, ponerAsignatura] = useState<number | null>(null);
  const [elegido, elegir] = useState<number | null>(null);
  const leer = useCallback(() => leerApuntes(asignatura), [asignatura]);
  const { datos: apuntes, fallo } = usarLectura(leer);
  const apunte = apuntes?.find(({ id }) => id === elegido) ?? apuntes?.[0] ?? null;
  const inteligencia = usarInteligencia(FUNCIONES_DE_LAS_PREGUNTAS);

  const lote = usarRedaccion("preguntas", null);
  const escribiendo = seEstaEscribiendo(lote);
  usarAlAcabar(escribiendo, alTerminar);
  const pedido = usarPedidoDePreguntas(apunte, escribiendo);
  const { cuantas, ponerCuantas, estimacion } = pedido;

  const sinApuntes = asignatura !== null && apuntes?.length === 0;
  return (
    <Losa titulo="Hacer preguntas de un apunte" nivel={3} ayudaDe="examinacion-banco">
      <div className={`columna-16 ${estilos.panel}`}>
        <p>
          Se escriben desde un apunte y después se revisan otra vez, a la contra, como si alguien buscara pelea: sólo
          entra en el banco lo que aguanta. Y cada pregunta lleva la frase del apunte de la que sale, y se comprueba que
          esa frase está de verdad ahí.
        </p>
        <div className={estilos.pedido}>
          <CampoDeSeleccion
            etiqueta="Asignatura"
            opciones={[
              { valor: "", titulo: "Elige una" },
              ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
            ]}
            value={asignatura ?? ""}
            onChange={({ target }) => ponerAsignatura(Number(target.value) || null)}
          />
          <CampoDeSeleccion
            etiqueta="Apunte"
            disabled={apunte === null}
            opciones={
              apunte && apuntes
                ? apuntes.map(({ id, titulo }) => ({ valor: String(id), titulo }))
                : [{ valor: "", titulo: rotularSinApunte(asignatura, sinApuntes) }]
            }
            value={apunte?.id ?? ""}
            onChange={({ target }) => elegir(Number(target.value))}
          />
          <CampoDeSeleccion
            etiqueta="Cuántas"
            opciones={CUANTAS_POR_LOTE.map((n) => ({ valor: String(n), titulo: String(n) }))}
            value={cuantas}
            onChange={({ target }) => ponerCuantas(Number(target.value))}
          />
          <ParteDelApunte pedido={pedido} />
          <Boton
            variante="primario"
            cargando={escribiendo}
            disabled={apunte === null || inteligencia.estado !== "lista"}
            onClick={pedido.pedir}
          >
            Hacer preguntas
          </Boton>
        </div>
        <FaltaLaInteligencia inteligencia={inteligencia} para="escribir preguntas" />
        {fallo !== null && <Fallo texto={fallo} />}
        <EditorDeCuota cuantas={cuantas} />
        {apunte && (
          <>
            {inteligencia.estado === "lista" && (
              <PrecioDeLasPreguntas estimacion={estimacion} paraQue="escribir las preguntas" />
            )}
            <LoQueSeLePide apunteId={apunte.id} cuantas={cuantas} />
          </>
        )}
        {sinApuntes && (
          <div className={estilos.renglon}>
            <p>Esta asignatura todavía no tiene apuntes. Se hacen desde la Biblioteca, abriendo un fichero.</p>
            <Boton tamano="sm" icono="biblioteca" onClick={() => AlmacenDeNavegacion.getState().ir("biblioteca")}>
              Ir a la Biblioteca
            </Boton>
          </div>
        )}
        {escribiendo && (
          <p role="status" className="nota">
            Escribiendo las preguntas y revisándolas después, una por una. Son dos llamadas seguidas, con el apunte cada
            vez, así que tarda. Si cierras ORVELA antes de que acabe, lo que ya esté escrito se aprovecha la próxima vez
            que las pidas.
          </p>
        )}
        {inteligencia.estado === "lista" &&
          FUNCIONES_DE_LAS_PREGUNTAS.map((funcion) => (
            <AvisoDeModoDegradado key={funcion} funcion={funcion} refresco={escribiendo} />
          ))}
        {lote?.fallo && <Fallo texto={lote.fallo.texto} />}
        {lote?.resultado && <ResultadoDelLote apunte={lote} lote={lote.resultado} />}
      </div>
    </Losa>
  );
}

/** Los que se leen: de un esquema salen también, pero desde su propia página. */
async function leerApuntes(asignatura: number | null) {
  const apuntes = asignatura === null ? [] : await orvela.apuntes.deAsignatura(asignatura);
  return apuntes.filter(({ tipo }) => tipo === "resumen" || tipo === "manual");
}

function rotularSinApunte(asignatura: number | null, sinApuntes: boolean): string {
  if (asignatura === null) return "Elige antes una asignatura";
  return sinApuntes ? "Esta asignatura no tiene apuntes" : "Buscando…";
}

const Fallo = ({ texto }: { readonly texto: string }) => (
  <div role="alert" className={estilos.fallo}>
    <Icono nombre="aviso" tam={17} />
    <p>{texto}</p>
  </div>
);
