import { useState } from "react";
import type { LecturaAparte } from "../../../bridge/contrato/fuentes.ts";
import { LECTURAS_POR_FUENTE } from "../../../comun/material/limites.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeBiblioteca, hacerConAviso, pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Dialogo, Losa } from "../../kit/index.ts";
import { BotonQuePregunta } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./FichaDeFuente.module.css";
import { LecturaLarga } from "./LecturaLarga.tsx";
import type { PropsDeLaFicha } from "./TextoDeLaFuente.tsx";
import {
  avisoDeTranscripcionDudosa,
  describirLectura,
  describirUltimaRelectura,
  textosDeRelectura,
} from "./textosDeLaFicha.ts";

interface Props extends PropsDeLaFicha {
  readonly alCambiar: () => void;
}

/** Quién leyó el fichero, y las otras lecturas que se guardan al lado sin tocar el texto. */
export function DeDondeSaleElTexto({ fuente, metadatos, alCambiar }: Props) {
  const { id, tipo, estado, procedencia, lecturas, relectura_en_cola, motivo_sin_relectura } = fuente;
  const [ocupado, ponerOcupado] = useState(false);
  const [vista, ponerVista] = useState<LecturaAparte | null>(null);
  const [viendo, ponerViendo] = useState(false);
  const textos = textosDeRelectura(tipo);
  const ultima = relectura_en_cola ? null : describirUltimaRelectura(metadatos);
  const llena = lecturas.length >= LECTURAS_POR_FUENTE;

  /** De una en una: dos a la vez podrían quitar la lectura que la otra está guardando. */
  const hacer = async (accion: () => Promise<unknown>, exito: string) => {
    if (ocupado) return;
    ponerOcupado(true);
    if (await hacerConAviso(accion, exito)) alCambiar();
    ponerOcupado(false);
  };
  const ver = async (lectura: number) => {
    const leida = await pedirConAviso(() => orvela.fuentes.lectura(id, lectura));
    if (!leida) return;
    ponerVista(leida);
    ponerViendo(true);
  };
  const guardarComoMaterial = (lectura: number) =>
    hacer(
      async () => AlmacenDeBiblioteca.getState().abrir(await orvela.fuentes.lecturaComoMaterial(id, lectura)),
      "Guardada como material aparte, con el mismo fichero y la misma asignatura.",
    );

  return (
    <Losa nivel={3} titulo="De dónde sale el texto" ayudaDe="biblioteca-lecturas">
      <div className={`columna-16 ${estilos.origen}`}>
        <p>
          {procedencia && procedencia.lector !== "desconocido"
            ? `Se leyó con ${describirLectura(procedencia)}.`
            : "Este texto se leyó antes de que ORVELA apuntara con qué: no se sabe el lector."}{" "}
          Es el texto de origen: no se sustituye nunca, y de él salen los apuntes, las preguntas y las citas.
        </p>
        {metadatos.nota_de_estructura && <p>{metadatos.nota_de_estructura}</p>}
        {ultima && <p className={ultima.fallida ? estilos.aviso : undefined}>{ultima.frase}</p>}
        {relectura_en_cola && <p role="status">{textos.enCola}</p>}
        {lecturas.length > 0 && (
          <ul className={estilos.lecturas}>
            {lecturas.map((lectura) => (
              <li key={lectura.id}>
                <p>
                  <strong>Lectura {lectura.id}</strong>: {lectura.caracteres.toLocaleString("es")} caracteres
                  {lectura.titulos !== null && `, ${contar(lectura.titulos, "título", "títulos")}`}.{" "}
                  {describirLectura(lectura.procedencia)}.
                </p>
                {lectura.dudosa && <p className={estilos.aviso}>{avisoDeTranscripcionDudosa}</p>}
                <div className="fila">
                  <Boton tamano="sm" onClick={() => void ver(lectura.id)}>
                    Verla
                  </Boton>
                  <Boton variante="fantasma" tamano="sm" onClick={() => void guardarComoMaterial(lectura.id)}>
                    Guardarla como material
                  </Boton>
                  <BotonQuePregunta
                    pregunta="¿La quito? No va a la papelera: para tenerla otra vez hay que volver a leer el fichero."
                    si="Sí, quitarla"
                    alConfirmar={() =>
                      void hacer(
                        () => orvela.fuentes.quitarLectura(id, lectura.id),
                        "Lectura quitada. El texto de origen sigue igual.",
                      )
                    }
                  >
                    Quitarla
                  </BotonQuePregunta>
                </div>
              </li>
            ))}
          </ul>
        )}
        {motivo_sin_relectura === null && estado !== "procesando" && (
          <>
            <Boton
              icono="reloj"
              disabled={relectura_en_cola || llena}
              cargando={ocupado}
              onClick={() =>
                void hacer(
                  () => orvela.fuentes.reprocesar(id),
                  "A la cola. Lo que salga se guarda al lado; el texto de origen no se toca.",
                )
              }
            >
              {textos.boton}
            </Boton>
            <p>
              {relectura_en_cola
                ? "Ya está en la cola."
                : llena
                  ? `Ya hay ${LECTURAS_POR_FUENTE} lecturas aparte: quita alguna para volver a leer.`
                  : textos.pie}
            </p>
          </>
        )}
      </div>
      <Dialogo
        abierto={viendo}
        ancho="lg"
        titulo={`Lectura ${vista?.id}`}
        descripcion={vista && describirLectura(vista.procedencia)}
        alCerrar={() => ponerViendo(false)}
      >
        <section aria-label="El texto de esta lectura">
          {vista && <LecturaLarga texto={vista.texto} enMarkdown />}
        </section>
      </Dialogo>
    </Losa>
  );
}
