import { useState } from "react";
import type { ElementoDeLaCola, PasoAutomatico } from "../../../bridge/contrato/trabajos.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeBiblioteca, hacerConAviso, irAAsignatura } from "../../almacenes/index.ts";
import { Boton, elFocoSeHaPerdido, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { FaltaLaTranscripcion } from "../FaltaLaTranscripcion.tsx";
import { BarraDeTranscripcion } from "../Transcripcion/BarraDeTranscripcion.tsx";
import { ConexionesEnMarcha } from "./ConexionesEnMarcha.tsx";
import estilos from "./PanelDeTrabajos.module.css";

const A_LA_VISTA = 6;

const PASOS: Readonly<Record<PasoAutomatico, { readonly corriendo: string; readonly error: string }>> = {
  clasificacion: { corriendo: "Buscándole asignatura", error: "No se ha podido colocar" },
  apuntes: { corriendo: "Escribiendo apuntes", error: "No se han podido escribir los apuntes" },
  esquema: { corriendo: "Dibujando el esquema", error: "No se ha podido dibujar el esquema" },
  preguntas: { corriendo: "Escribiendo preguntas", error: "No se han podido escribir las preguntas" },
  prevision: { corriendo: "Preparando lo que va a caer", error: "No se ha podido preparar lo que va a caer" },
};
const LECTURA = { corriendo: "Leyéndose", error: "No se ha podido leer" };

/** Lo que la cola está haciendo, lo que espera y lo que no ha podido hacer, con su motivo. */
export function PanelDeTrabajos() {
  const cola = AlmacenDeBiblioteca((biblioteca) => biblioteca.cola);
  const { pendientes, corriendo, error } = AlmacenDeBiblioteca((biblioteca) => biblioteca.carga);
  const conexiones = AlmacenDeBiblioteca((biblioteca) => biblioteca.conexiones);
  const quedan = pendientes + corriendo;
  if (quedan + error + conexiones.length === 0) return null;

  const conPasos = cola.some(({ estado, paso }) => estado !== "error" && paso !== null);
  const [una, varias] = conPasos ? ["cosa", "cosas"] : ["fichero", "ficheros"];
  const ocultos = cola.length - A_LA_VISTA;
  return (
    <Losa
      titulo={titularCola(cola, quedan > 0, conPasos)}
      pie={
        quedan > 0 &&
        `${quedan === 1 ? "Queda" : "Quedan"} ${contar(quedan, una, varias)} por ${conPasos ? "hacer" : "leer"}`
      }
    >
      <ul aria-live="polite" data-trabajos>
        {cola.slice(0, A_LA_VISTA).map((elemento) => (
          <Trabajo key={elemento.clave} elemento={elemento} />
        ))}
      </ul>
      {ocultos > 0 && <p className={estilos.resto}>Y {contar(ocultos, `${una} más`, `${varias} más`)}.</p>}
      {conexiones.length > 0 && <ConexionesEnMarcha conexiones={conexiones} />}
    </Losa>
  );
}

function titularCola(cola: readonly ElementoDeLaCola[], trabajando: boolean, conPasos: boolean): string {
  if (trabajando) return conPasos ? "Trabajando en tu material" : "Leyendo tu material";
  if (cola.some(({ estado, paso }) => estado === "error" && paso === null)) return "Material con problemas";
  return cola.length === 0 ? "Lo que está pasando" : "Lo que no ha podido hacerse";
}

function Trabajo({ elemento }: { readonly elemento: ElementoDeLaCola }) {
  const { titulo, estado, error, definitivo, paso, fuente_id, documento_id, asignatura_id } = elemento;
  const abrir = AlmacenDeBiblioteca((biblioteca) => biblioteca.abrir);
  const rotulos = paso ? PASOS[paso] : LECTURA;
  return (
    <li className={estilos.trabajo}>
      <div className={estilos.cual}>
        <p>{titulo || "Sin título"}</p>
        {error && <p className="nota">{error}</p>}
        {estado === "corriendo" && paso === null && fuente_id !== null && (
          <BarraDeTranscripcion fuenteId={fuente_id} compacta />
        )}
      </div>
      {estado === "pendiente" && <Insignia>En espera</Insignia>}
      {estado === "corriendo" && <Insignia tono="accion">{rotulos.corriendo}</Insignia>}
      {estado === "error" && (
        <>
          <Insignia tono="error">{rotulos.error}</Insignia>
          {paso === "prevision" && asignatura_id !== null && (
            <Boton variante="fantasma" tamano="sm" onClick={() => irAAsignatura(asignatura_id, "caer")}>
              Ver lo que va a caer
            </Boton>
          )}
          {documento_id != null && (
            <Boton
              variante="fantasma"
              tamano="sm"
              aria-label={`Abrir el documento: ${titulo || "Sin título"}`}
              onClick={() => abrir(documento_id)}
            >
              Abrir el documento
            </Boton>
          )}
          <Remedios elemento={elemento} conReintento={!definitivo && paso !== "prevision"} />
        </>
      )}
    </li>
  );
}

/** El botón pulsado se va con su línea: quien usa el teclado sigue por la que ocupa su sitio. */
function seguirPorElSiguiente(): void {
  if (!elFocoSeHaPerdido()) return;
  const otro = document.querySelector<HTMLElement>("[data-trabajos] button") ?? document.getElementById("tu-material");
  otro?.focus();
}

interface PropsDeRemedios {
  readonly elemento: ElementoDeLaCola;
  readonly conReintento: boolean;
}

function Remedios({ elemento, conReintento }: PropsDeRemedios) {
  const { titulo, fuente_id, trabajo_id } = elemento;
  const [ocupado, ponerOcupado] = useState(false);
  const hacer = async (conFichero: (id: number) => Promise<void>, conTrabajo: (id: number) => Promise<void>) => {
    ponerOcupado(true);
    await hacerConAviso(async () => {
      if (fuente_id !== null) await conFichero(fuente_id);
      else if (trabajo_id !== null) await conTrabajo(trabajo_id);
    });
    ponerOcupado(false);
    await AlmacenDeBiblioteca.getState().recargarCola();
    requestAnimationFrame(seguirPorElSiguiente);
  };
  const { fuentes, trabajos } = orvela;
  const esUnaGrabacion = AlmacenDeBiblioteca((biblioteca) =>
    biblioteca.fuentes.some(({ id, tipo }) => id === fuente_id && tipo === "audio"),
  );
  const reintentar = conReintento && (
    <Boton
      tamano="sm"
      cargando={ocupado}
      aria-label={`Reintentar: ${titulo || "Sin título"}`}
      onClick={() => void hacer(fuentes.reprocesar, trabajos.reintentar)}
    >
      Reintentar
    </Boton>
  );
  return (
    <span className={estilos.remedios}>
      {esUnaGrabacion ? <FaltaLaTranscripcion tamano="sm">{reintentar}</FaltaLaTranscripcion> : reintentar}
      <Boton
        variante="fantasma"
        tamano="sm"
        aria-label={`Descartar: ${titulo || "Sin título"}`}
        onClick={() => void hacer(fuentes.descartarError, trabajos.descartar)}
      >
        Descartar
      </Boton>
    </span>
  );
}
