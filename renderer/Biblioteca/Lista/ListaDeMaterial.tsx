import { useEffect, useMemo, useRef } from "react";
import type { FilaDeFuente } from "../../../bridge/contrato/fuentes.ts";
import {
  contarMateriales,
  filtrarFuentesSinAsignatura,
  filtroDeBibliotecaVacio,
  hayFiltroDeBiblioteca,
} from "../../almacenes/filtros.ts";
import { AlmacenDeBiblioteca, usarCambiosDeLaCola } from "../../almacenes/index.ts";
import { Boton, elFocoSeHaPerdido, Esqueleto, FalloAlLeer, Vacio } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { usarDestino } from "../usarDestino.ts";
import { ApuntesSinMaterial } from "./ApuntesSinMaterial.tsx";
import { AvisoDelEjemplo } from "./AvisoDelEjemplo.tsx";
import { BarraDeEleccion } from "./BarraDeEleccion.tsx";
import { BarraDeFiltros } from "./BarraDeFiltros.tsx";
import estilos from "./ListaDeMaterial.module.css";
import { type AlElegir, Materiales, type SitioDelFoco } from "./Materiales.tsx";
import { PanelDeTrabajos } from "./PanelDeTrabajos.tsx";
import { usarLoQueVaEntrando } from "./usarLoQueVaEntrando.ts";

interface Props {
  readonly elegidas: ReadonlySet<number>;
  readonly alElegir: AlElegir;
  readonly foco: SitioDelFoco | null;
  readonly alPedirFoco: (foco: SitioDelFoco | null) => void;
  readonly alAbrir: (fuente: number, indice: number) => void;
}

export function ListaDeMaterial({ elegidas, alElegir, foco, alPedirFoco, alAbrir }: Props) {
  const cargado = AlmacenDeBiblioteca((biblioteca) => biblioteca.cargado);
  const error = AlmacenDeBiblioteca((biblioteca) => biblioteca.error);
  const fuentes = AlmacenDeBiblioteca((biblioteca) => biblioteca.fuentes);
  const filtro = AlmacenDeBiblioteca((biblioteca) => biblioteca.filtro);
  const total = AlmacenDeBiblioteca((biblioteca) => biblioteca.total);
  const { cargar } = AlmacenDeBiblioteca.getState();
  const visibles = useMemo(() => filtrarFuentesSinAsignatura(fuentes, filtro), [fuentes, filtro]);
  /** No hay nada que filtrar: sólo se enseña cómo empezar. */
  const porEstrenar = cargado && total === 0 && !hayFiltroDeBiblioteca(filtro);
  const titulo = useRef<HTMLHeadingElement>(null);

  useEffect(() => void cargar(), [cargar]);
  usarCambiosDeLaCola(cargar);
  usarLoQueVaEntrando(cargar);

  useEffect(() => {
    const siguen = visibles.filter(({ id }) => elegidas.has(id));
    if (cargado && siguen.length < elegidas.size) alElegir(new Set([...elegidas].filter(estaEn(siguen))));
  }, [cargado, visibles, elegidas, alElegir]);

  // Lo que tenía el foco se ha ido con lo que se ha movido o borrado: sin esto, el teclado empezaría otra vez arriba.
  useEffect(() => {
    if (!foco || !cargado || visibles.length > 0) return;
    if (elFocoSeHaPerdido()) titulo.current?.focus();
    alPedirFoco(null);
  }, [foco, cargado, visibles, alPedirFoco]);

  // Lo mismo con el botón que ha traído lo primero, o el que ha quitado los filtros.
  const hayAlgo = visibles.length > 0;
  useEffect(() => {
    if (hayAlgo && elFocoSeHaPerdido()) titulo.current?.focus();
  }, [hayAlgo]);

  return (
    <>
      <h2 ref={titulo} id="tu-material" tabIndex={-1} className="solo-lector">
        Tu material
      </h2>
      <AvisoDelEjemplo />
      {!porEstrenar && <BarraDeFiltros />}
      <PanelDeTrabajos />
      {error !== null && fuentes.length > 0 && (
        <div role="alert" className={estilos.aviso}>
          <p>Esta lista es la de hace un momento: la última lectura ha fallado.</p>
          <Boton tamano="sm" onClick={() => void cargar()}>
            Reintentar
          </Boton>
        </div>
      )}
      {visibles.length > 0 ? (
        <>
          <div className={estilos.cinta}>
            {elegidas.size > 0 ? (
              <BarraDeEleccion elegidas={elegidas} visibles={visibles} alElegir={alElegir} alPedirFoco={alPedirFoco} />
            ) : (
              <Recuento visibles={visibles} total={total} />
            )}
          </div>
          <Materiales
            fuentes={visibles}
            elegidas={elegidas}
            alElegir={alElegir}
            foco={foco}
            alPedirFoco={alPedirFoco}
            alAbrir={alAbrir}
          />
        </>
      ) : (
        <SinNadaQueEnsenar />
      )}
      <ApuntesSinMaterial />
    </>
  );
}

const estaEn = (fuentes: readonly { readonly id: number }[]) => {
  const ids = new Set(fuentes.map(({ id }) => id));
  return (id: number) => ids.has(id);
};

interface PropsDelRecuento {
  readonly visibles: readonly FilaDeFuente[];
  readonly total: number;
}

function Recuento({ visibles, total }: PropsDelRecuento) {
  const destino = usarDestino();
  const fotos = visibles.filter(esUnaFotoPorColocar).length;
  return (
    <p className={estilos.recuento}>
      <span role="status">{contarMateriales(visibles.length, total)}</span>
      {fotos > 0
        ? ` · ${decirQueColoqueLasFotos(fotos)}`
        : ` · Arrastra ficheros a esta ventana, o usa «Añadir material»: ${destino}.`}
    </p>
  );
}

/** Ya se ha mirado y no tiene texto: ni la inteligencia puede saber de qué es. */
const esUnaFotoPorColocar = ({ tipo, estado, asignatura_id, tiene_texto }: FilaDeFuente) =>
  tipo === "foto" && estado === "lista" && asignatura_id === null && tiene_texto === 0;

const decirQueColoqueLasFotos = (cuantas: number) =>
  cuantas === 1
    ? "Hay una foto sin asignatura. ORVELA no sabe de qué es: márcala y muévela a la suya."
    : `Hay ${cuantas} fotos sin asignatura. ORVELA no sabe de qué son: marca las que van juntas y muévelas a la suya.`;

/** Por qué no hay lista: aún no ha llegado, no se ha podido leer, no hay nada o lo esconden los filtros. */
function SinNadaQueEnsenar() {
  const cargado = AlmacenDeBiblioteca((biblioteca) => biblioteca.cargado);
  const error = AlmacenDeBiblioteca((biblioteca) => biblioteca.error);
  const sinLista = AlmacenDeBiblioteca(({ fuentes }) => fuentes.length === 0);
  const total = AlmacenDeBiblioteca((biblioteca) => biblioteca.total);
  const soltando = AlmacenDeBiblioteca((biblioteca) => biblioteca.soltando);
  const hayFiltro = AlmacenDeBiblioteca(({ filtro }) => hayFiltroDeBiblioteca(filtro));
  const hayTexto = AlmacenDeBiblioteca(({ filtro }) => filtro.texto.trim() !== "");
  const { cargar, ponerFiltro, elegirFicheros } = AlmacenDeBiblioteca.getState();

  if (!cargado) return <Esqueleto alto={420} radio={20} rotulo="Leyendo tu material" />;
  if (error !== null && sinLista) {
    return (
      <FalloAlLeer
        titulo="No se ha podido leer tu material"
        texto={`${error} Tu material sigue guardado: lo que ha fallado es enseñarte la lista.`}
        alReintentar={() => cargar()}
      />
    );
  }
  if (hayFiltro) {
    return (
      <div className={estilos.nada}>
        <p role="status">
          {total > 0
            ? `Con estos filtros no queda nada: 0 de ${contarMateriales(total, total)}.`
            : "Todavía no hay nada en tu biblioteca, y tienes un filtro puesto."}
        </p>
        {total > 0 && hayTexto && (
          <p>{`Aquí se mira el título, la asignatura y el tema. Lo que pone dentro se busca con ${orvela.entorno.teclaComando}+K.`}</p>
        )}
        <Boton onClick={() => ponerFiltro(filtroDeBibliotecaVacio)}>Quitar los filtros</Boton>
      </div>
    );
  }
  return (
    <Vacio
      icono="biblioteca"
      titulo="Arrastra aquí tu material"
      ayudaDe="biblioteca-meter"
      texto={`Los PDF del temario, los apuntes de Word, las presentaciones de clase. ORVELA les saca el texto y los deja buscables por cualquier palabra, con ${orvela.entorno.teclaComando}+K.`}
      accion={
        <Boton variante="primario" tamano="lg" icono="mas" cargando={soltando} onClick={() => void elegirFicheros()}>
          Elegir ficheros
        </Boton>
      }
      nota="PDF · Word · PowerPoint · Markdown · texto (txt, rtf, csv) · audio (wav, mp3, flac, ogg) · fotos y notas de voz del móvil"
    />
  );
}
