import { useState } from "react";
import type { FilaDeFuente } from "../../../bridge/contrato/fuentes.ts";
import { contar } from "../../../comun/texto/textos.ts";
import {
  AlmacenDeAvisos,
  AlmacenDeBiblioteca,
  AlmacenDelCurso,
  hacerConAviso,
  pedirConAviso,
} from "../../almacenes/index.ts";
import { Boton, CampoDeSeleccion } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { PreguntaDeBorrar } from "../PreguntaDeBorrar.tsx";
import estilos from "./BarraDeEleccion.module.css";
import type { AlElegir, SitioDelFoco } from "./Materiales.tsx";

interface Props {
  readonly elegidas: ReadonlySet<number>;
  readonly visibles: readonly FilaDeFuente[];
  readonly alElegir: AlElegir;
  readonly alPedirFoco: (foco: SitioDelFoco) => void;
}

/** Lo que se puede hacer con varios materiales a la vez. */
export function BarraDeEleccion({ elegidas, visibles, alElegir, alPedirFoco }: Props) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const [destino, ponerDestino] = useState("");
  const [ocupada, ponerOcupada] = useState(false);
  const [borrando, ponerBorrando] = useState(false);
  const cuantas = elegidas.size;

  const ids = [...elegidas];
  const indice = visibles.findIndex(({ id }) => elegidas.has(id));

  /** Hace algo con lo elegido; después, la lista se lee de nuevo y el foco vuelve a donde estaba. */
  const hacer = async (accion: () => Promise<boolean>) => {
    ponerOcupada(true);
    if (await accion()) alElegir(new Set());
    ponerOcupada(false);
    await AlmacenDeBiblioteca.getState().cargar();
    alPedirFoco({ ids, indice });
  };

  const mover = () =>
    hacer(async () => {
      const asignatura_id = destino === "nada" ? null : Number(destino);
      const movidas = await moverHasta(ids, asignatura_id);
      const nombre = asignaturas.find(({ id }) => id === asignatura_id)?.nombre ?? "otra asignatura";
      const sitio = asignatura_id === null ? "sin clasificar" : nombre;
      contarLoHecho(movidas, ids.length, `Un fichero movido a ${sitio}.`, `ficheros movidos a ${sitio}`);
      ponerDestino("");
      return movidas === ids.length;
    });

  const borrar = () =>
    hacer(async () => {
      const borradas = await pedirConAviso(() => orvela.fuentes.eliminarVarias(ids));
      if (borradas === undefined) return false;
      contarLoHecho(borradas, ids.length, "Un fichero borrado.", "ficheros borrados");
      return true;
    });

  const dejarlo = () => {
    alElegir(new Set());
    alPedirFoco({ ids, indice });
  };

  return (
    <div role="group" aria-label="Lo elegido" className={`flotante ${estilos.barra}`}>
      <p role="status" className={estilos.cuenta}>
        {contar(cuantas, "fichero elegido", "ficheros elegidos")}
      </p>
      {cuantas < visibles.length && (
        <Boton variante="fantasma" tamano="sm" onClick={() => alElegir(new Set(visibles.map(({ id }) => id)))}>
          Elegir los {visibles.length}
        </Boton>
      )}
      <CampoDeSeleccion
        etiqueta="Mover a"
        etiquetaOculta
        opciones={[
          { valor: "", titulo: "Elige dónde…" },
          { valor: "nada", titulo: "Sin clasificar" },
          ...asignaturas.map(({ id, nombre }) => ({ valor: String(id), titulo: nombre })),
        ]}
        value={destino}
        onChange={({ target }) => ponerDestino(target.value)}
      />
      <Boton tamano="sm" disabled={destino === ""} cargando={ocupada} onClick={() => void mover()}>
        Mover
      </Boton>
      <Boton variante="peligro" tamano="sm" icono="papelera" onClick={() => ponerBorrando(true)}>
        Borrar
      </Boton>
      <Boton variante="fantasma" tamano="sm" onClick={dejarlo}>
        Dejarlo
      </Boton>
      <PreguntaDeBorrar
        abierto={borrando}
        titulo={cuantas === 1 ? "Borrar este fichero" : `Borrar ${cuantas} ficheros`}
        cuantos={cuantas}
        alCerrar={() => ponerBorrando(false)}
        alBorrar={borrar}
      />
    </div>
  );
}

/** Se para en el primero que no se pueda mover, y devuelve cuántos han ido. */
async function moverHasta(ids: readonly number[], asignatura_id: number | null): Promise<number> {
  for (const [movidas, id] of ids.entries()) {
    const cambios = { asignatura_id, tema_id: null, clasificada_por: "a_mano" } as const;
    if (!(await hacerConAviso(() => orvela.fuentes.actualizar(id, cambios)))) return movidas;
  }
  return ids.length;
}

function contarLoHecho(hechos: number, pedidos: number, uno: string, varios: string): void {
  const { mostrar } = AlmacenDeAvisos.getState();
  if (hechos === 0) return;
  if (hechos < pedidos) mostrar(`${hechos} de ${pedidos}: ${varios}. El resto no se ha podido.`, "error");
  else mostrar(hechos === 1 ? uno : `${hechos} ${varios}.`);
}
