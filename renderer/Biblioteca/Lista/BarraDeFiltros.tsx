import { useCallback, useRef, useState } from "react";
import type { Tema } from "../../../bridge/contrato/temas.ts";
import { contarFiltrosPuestos, type FiltroDeBiblioteca, filtroDeBibliotecaVacio } from "../../almacenes/filtros.ts";
import { ESTADO_CON_ERROR } from "../../../comun/material/limites.ts";
import { AlmacenDeBiblioteca, AlmacenDelCurso, type VistaDeBiblioteca } from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion, CampoDeTexto, type NombreDeIcono, usarLectura } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import filtros from "../filtros.module.css";
import { SeleccionDeApuntes, SeleccionDeEstado, SeleccionDeTema, SeleccionDeTipo } from "../selecciones.tsx";
import estilos from "./BarraDeFiltros.module.css";

const VISTAS: readonly (readonly [VistaDeBiblioteca, string, NombreDeIcono])[] = [
  ["rejilla", "Rejilla", "control"],
  ["lista", "Lista", "temario"],
];

export function BarraDeFiltros() {
  const filtro = AlmacenDeBiblioteca((biblioteca) => biblioteca.filtro);
  const vista = AlmacenDeBiblioteca((biblioteca) => biblioteca.vista);
  const soltando = AlmacenDeBiblioteca((biblioteca) => biblioteca.soltando);
  const { ponerFiltro, ponerVista, elegirFicheros } = AlmacenDeBiblioteca.getState();
  const puestos = contarFiltrosPuestos(filtro);

  return (
    <section aria-label="Filtros" className="columna-12">
      <div className={estilos.principal}>
        <div className={estilos.texto}>
          <CampoDeTexto
            type="search"
            etiqueta="Filtrar por título, asignatura o tema"
            etiquetaOculta
            placeholder="Por título, asignatura o tema"
            maxLength={200}
            value={filtro.texto}
            onChange={({ target }) => ponerFiltro({ texto: target.value })}
          />
        </div>
        <div role="group" aria-label="Cómo se ve la lista" className={estilos.vistas}>
          {VISTAS.map(([clave, titulo, icono]) => (
            <Boton key={clave} icono={icono} activo={vista === clave} onClick={() => ponerVista(clave)}>
              {titulo}
            </Boton>
          ))}
        </div>
        <Boton variante="primario" icono="mas" cargando={soltando} onClick={() => void elegirFicheros()}>
          Añadir material
        </Boton>
      </div>
      <Selecciones filtro={filtro} alCambiar={ponerFiltro} />
      {puestos > 0 && (
        <div className={estilos.pie}>
          <p>Los filtros se recuerdan mientras ORVELA esté abierta; al cerrarla, se quitan.</p>
          <Boton variante="fantasma" tamano="sm" icono="cruz" onClick={() => ponerFiltro(filtroDeBibliotecaVacio)}>
            {puestos === 1 ? "Quitar el filtro" : `Quitar los ${puestos} filtros`}
          </Boton>
        </div>
      )}
    </section>
  );
}

interface PropsDeSelecciones {
  readonly filtro: FiltroDeBiblioteca;
  readonly alCambiar: (cambios: Partial<FiltroDeBiblioteca>) => void;
}

function Selecciones({ filtro, alCambiar }: PropsDeSelecciones) {
  const { tema, tipo, estado, apuntes, desde, hasta } = filtro;
  const [pedidos, ponerPedidos] = useState(false);
  const alguno = [tema, tipo, estado, apuntes, desde, hasta].some((valor) => valor !== null);
  const deMas = useRef<HTMLDivElement>(null);
  const descubrirlos = () => {
    ponerPedidos(true);
    // El botón se va al pulsarlo: el foco pasa a lo que ha descubierto.
    requestAnimationFrame(() => deMas.current?.querySelector<HTMLElement>(":scope > :nth-child(2) select")?.focus());
  };

  return (
    <div ref={deMas} className={`${filtros.filtros} ${filtros.plegables}`} data-todos={pedidos || alguno || undefined}>
      <SeleccionDeAsignatura filtro={filtro} alCambiar={alCambiar} />
      {filtro.asignaturaId !== null && (
        <TemasDeLaAsignatura asignatura={filtro.asignaturaId} filtro={filtro} alCambiar={alCambiar} />
      )}
      <SeleccionDeTipo valor={tipo} alElegir={(elegido) => alCambiar({ tipo: elegido })} />
      <SeleccionDeEstado
        deMas={[{ valor: ESTADO_CON_ERROR, titulo: "No se ha podido leer, sin descartar" }]}
        valor={estado}
        alElegir={(elegido) => alCambiar({ estado: elegido })}
      />
      <SeleccionDeApuntes
        titulos={{ todos: "Con o sin apuntes", sin: "Sin apuntes" }}
        valor={apuntes}
        alElegir={(elegido) => alCambiar({ apuntes: elegido })}
      />
      <CampoDeTexto
        type="date"
        etiqueta="Entró desde"
        value={desde ?? ""}
        onChange={({ target }) => alCambiar({ desde: target.value || null })}
      />
      <CampoDeTexto
        type="date"
        etiqueta="Entró hasta"
        error={desde && hasta && desde > hasta && "Es anterior a «Entró desde»: así no sale nada."}
        value={hasta ?? ""}
        onChange={({ target }) => alCambiar({ hasta: target.value || null })}
      />
      <Boton className={filtros.mas} icono="mas" onClick={descubrirlos}>
        Más filtros
      </Boton>
    </div>
  );
}

function SeleccionDeAsignatura({ filtro, alCambiar }: PropsDeSelecciones) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const { sinClasificar, porRevisar, asignaturaId } = filtro;
  return (
    <CampoDeSeleccion
      etiqueta="Asignatura"
      opciones={[
        { valor: "", titulo: "Todas" },
        { valor: "sin", titulo: "Sin clasificar" },
        { valor: "ia", titulo: "Colocado por la inteligencia" },
        ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
      ]}
      value={sinClasificar ? "sin" : porRevisar ? "ia" : (asignaturaId ?? "")}
      onChange={({ target: { value } }) =>
        alCambiar({ sinClasificar: value === "sin", porRevisar: value === "ia", asignaturaId: Number(value) || null })
      }
    />
  );
}

interface PropsDeTemas extends PropsDeSelecciones {
  readonly asignatura: number;
}

const SIN_TEMAS: readonly Tema[] = [];

function TemasDeLaAsignatura({ asignatura, filtro, alCambiar }: PropsDeTemas) {
  const leer = useCallback(() => orvela.temas.listar(asignatura), [asignatura]);
  const { datos } = usarLectura(leer);
  return (
    <SeleccionDeTema
      temas={datos ?? SIN_TEMAS}
      separador=". "
      valor={filtro.tema}
      alElegir={(tema) => alCambiar({ tema })}
    />
  );
}
