import { type KeyboardEvent, useEffect, useMemo, useRef, useState } from "react";
import type { ResultadoDeBusqueda } from "../../../bridge/contrato/busqueda.ts";
import type { EntradaDeAyuda } from "../../../comun/ayuda/entrada.ts";
import { IDENTIDAD } from "../../../comun/identidad.ts";
import { adaptarAtajo, contar } from "../../../comun/texto/textos.ts";
import { formatearMarcaDeTiempo } from "../../../comun/tiempo/fechas.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, Dialogo, Icono, type NombreDeIcono } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./DialogoDeBusqueda.module.css";
import type { Hallazgo } from "./resultados.ts";
import { TrozoMarcado } from "./TrozoMarcado.tsx";
import { LARGO_MINIMO, usarBusqueda } from "./usarBusqueda.ts";

interface Props {
  readonly abierto: boolean;
  readonly alCerrar: () => void;
}

export function DialogoDeBusqueda({ abierto, alCerrar }: Props) {
  return (
    <Dialogo
      abierto={abierto}
      titulo="Buscar"
      ayudaDe="buscador"
      descripcion={`En la guía de ${IDENTIDAD.nombre}, en tu material, en tus apuntes y en las preguntas de tu banco`}
      alCerrar={alCerrar}
    >
      <Buscador />
    </Dialogo>
  );
}

/** Los textos de la guía no van en la primera carga: llegan con el buscador. */
type Resultados = typeof import("./resultados.ts");

function Buscador() {
  const [consulta, ponerConsulta] = useState("");
  const [elegido, ponerElegido] = useState(0);
  const [resultados, ponerResultados] = useState<Resultados | null>(null);
  const { buscando, haFallado, respuesta, reintentar } = usarBusqueda(consulta);
  useEffect(() => void import("./resultados.ts").then(ponerResultados), []);

  const hallazgos = useMemo(() => {
    if (!resultados) return [];
    const ayuda = consulta.trim().length < LARGO_MINIMO ? [] : resultados.buscarAyuda(consulta);
    return [...ayuda, ...(respuesta?.hallazgos ?? []).map(resultados.comoHallazgo)];
  }, [consulta, respuesta, resultados]);

  const abrir = (hallazgo: Hallazgo | undefined) => {
    // Lo que aún se ve del material es de lo escrito antes: quien teclea deprisa y pulsa Intro no buscaba eso.
    if (hallazgo && (!buscando || hallazgo.tipo === "guia")) void resultados?.irAlHallazgo(hallazgo);
  };
  const moverse = (suceso: KeyboardEvent) => {
    const paso = { ArrowDown: 1, ArrowUp: -1 }[suceso.key];
    if (paso !== undefined) ponerElegido(Math.max(0, Math.min(hallazgos.length - 1, elegido + paso)));
    else if (suceso.key === "Enter") abrir(hallazgos[elegido]);
    else return;
    suceso.preventDefault();
  };
  const activo = hallazgos[elegido];
  const sinBuscar = buscando || haFallado || consulta.trim().length < LARGO_MINIMO;

  return (
    <div data-crece className="columna-12">
      <div className={estilos.campo}>
        <Icono nombre="buscar" tam={18} />
        <input
          type="text"
          role="combobox"
          aria-label="Qué buscas"
          aria-controls="resultados-de-la-busqueda"
          aria-expanded={hallazgos.length > 0}
          aria-activedescendant={activo && `hallazgo-${activo.clave}`}
          aria-autocomplete="list"
          placeholder="Una palabra del temario, o «dónde cambio el tema»…"
          autoComplete="off"
          spellCheck={false}
          maxLength={200}
          value={consulta}
          onChange={(suceso) => {
            ponerConsulta(suceso.currentTarget.value);
            ponerElegido(0);
          }}
          onKeyDown={moverse}
        />
      </div>
      {haFallado && (
        <div role="alert" className={estilos.fallo}>
          <p>No se ha podido buscar. Tu material sigue guardado: lo que ha fallado es la búsqueda.</p>
          <Boton tamano="sm" onClick={reintentar}>
            Volver a buscar
          </Boton>
        </div>
      )}
      <p role="status" className="solo-lector">
        {buscando ? "Buscando…" : contarResultados(hallazgos.length)}
      </p>
      {!sinBuscar && hallazgos.length === 0 && (
        <p className="nota">
          Nada con esa palabra. Sólo se busca en el curso que estás viendo, en el material al que ya se le ha sacado el
          texto y en las preguntas que están en el banco. Tu diario no se busca desde aquí: tiene su propio buscador,
          dentro del Diario.
        </p>
      )}
      {!sinBuscar && respuesta?.sinPreguntasPorExamen && (
        <p className="nota">
          Con un examen a medias, las preguntas del banco no se buscan: llevan la respuesta dentro. Termina el examen o
          déjalo, y volverán a salir.
        </p>
      )}
      <div id="resultados-de-la-busqueda" role="listbox" aria-label="Resultados" className={estilos.lista}>
        {hallazgos.map((hallazgo, i) => (
          <OpcionDeBusqueda
            key={hallazgo.clave}
            hallazgo={hallazgo}
            elegida={i === elegido}
            alMirar={() => ponerElegido(i)}
            alElegir={() => abrir(hallazgo)}
          />
        ))}
      </div>
      <p className={`nota ${estilos.teclas}`}>↑ ↓ para moverte · Intro para abrir · Esc para salir</p>
    </div>
  );
}

function contarResultados(cuantos: number): string {
  if (cuantos === 0) return "";
  return cuantos === 1 ? "Un resultado" : contar(cuantos, "resultado", "resultados");
}

interface PropsDeOpcion {
  readonly hallazgo: Hallazgo;
  readonly elegida: boolean;
  readonly alMirar: () => void;
  readonly alElegir: () => void;
}

function OpcionDeBusqueda({ hallazgo, elegida, alMirar, alElegir }: PropsDeOpcion) {
  const opcion = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (elegida) opcion.current?.scrollIntoView({ block: "nearest" });
  }, [elegida]);
  const { icono, titulo, etiqueta } = describir(hallazgo);
  return (
    // El teclado la maneja desde el campo: ahí se queda el foco mientras se elige.
    // oxlint-disable-next-line jsx-a11y/click-events-have-key-events
    <div
      ref={opcion}
      id={`hallazgo-${hallazgo.clave}`}
      role="option"
      tabIndex={-1}
      aria-selected={elegida}
      className={estilos.opcion}
      onPointerMove={elegida ? undefined : alMirar}
      onMouseDown={(suceso) => suceso.preventDefault()}
      onClick={alElegir}
    >
      <Icono nombre={icono} tam={18} />
      <span className={estilos.textos}>
        <span className={estilos.titulo}>
          {titulo}
          {hallazgo.tipo === "material" && <DeDondeEs hallazgo={hallazgo.hallazgo} />}
        </span>
        <span className={estilos.trozo}>
          {hallazgo.tipo === "guia" ? (
            resumirEntrada(hallazgo.entrada)
          ) : (
            <TrozoMarcado texto={hallazgo.hallazgo.trozo} />
          )}
        </span>
      </span>
      {etiqueta && <span className={estilos.etiqueta}>{etiqueta}</span>}
    </div>
  );
}

/** Con años de material, muchos se llaman igual. */
function DeDondeEs({ hallazgo: { fecha, asignatura_id } }: { readonly hallazgo: ResultadoDeBusqueda }) {
  const asignatura = AlmacenDelCurso(({ asignaturas }) => asignaturas.find(({ id }) => id === asignatura_id)?.nombre);
  const datos = [formatearMarcaDeTiempo(fecha), asignatura].filter(Boolean);
  return datos.length > 0 && <span className={estilos.deDonde}> · {datos.join(" · ")}</span>;
}

const ICONOS = { fuente: "biblioteca", apunte: "temario", pregunta: "examinacion" } as const;

function describir(hallazgo: Hallazgo): { icono: NombreDeIcono; titulo: string; etiqueta?: string } {
  if (hallazgo.tipo === "guia") return { icono: "ayuda", titulo: hallazgo.entrada.titulo, etiqueta: "Guía" };
  const { tipo, titulo } = hallazgo.hallazgo;
  return { icono: ICONOS[tipo], titulo, ...(tipo === "pregunta" && { etiqueta: "Pregunta" }) };
}

const LARGO_DEL_RESUMEN = 110;

function resumirEntrada({ donde, que, estado, llegaEn }: EntradaDeAyuda): string {
  const sitio = estado === "llega" ? `Llega en ${llegaEn}` : donde;
  const principio = que.length > LARGO_DEL_RESUMEN ? `${que.slice(0, LARGO_DEL_RESUMEN).trimEnd()}…` : que;
  return adaptarAtajo(`${sitio} · ${principio}`, orvela.entorno.teclaComando);
}
