import { useState } from "react";
import type { DetalleDeFuente } from "../../../../bridge/contrato/fuentes.ts";
import { LARGO_MAXIMO_DE_UN_APUNTE } from "../../../../comun/material/limites.ts";
import { esNombreDeCamara } from "../../../../comun/material/nombreDeCamara.ts";
import { recortarTexto } from "../../../../comun/texto/textos.ts";
import { enlazar, usarBorrador, usarPeticion } from "../../../almacenes/index.ts";
import { Boton, CampoDeTexto, enfocar } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "./apuntes.module.css";

interface Props {
  readonly fuente: DetalleDeFuente;
  /** De una foto sin leer no hay más texto que éste: se ofrece ya abierto. */
  readonly yaAbierto: boolean;
  readonly alEscribir: (apunte: number) => void;
}

const LARGO_DEL_TITULO = 140;

/** La primera línea, sin las marcas de título, de lista o de negrita. */
const tituloDesdeElTexto = (texto: string) =>
  recortarTexto(/^[\s#>*-]*(.*\S)/.exec(texto)![1]!.replace(/[*_`]+/g, ""), LARGO_DEL_TITULO);

/** Un apunte propio, con el material delante. No necesita la inteligencia. */
export function EscribirApunte({ fuente, yaAbierto, alEscribir }: Props) {
  const suyo = fuente.titulo ?? "";
  const enBlanco = { titulo: esNombreDeCamara(suyo) ? "" : suyo, texto: "" };
  const [escrito, escribir, olvidar] = usarBorrador(`apunte-nuevo:${fuente.id}:${fuente.creado_en}`, enBlanco);
  const [abierto, abrir] = useState(yaAbierto || escrito.texto !== "");
  const [guardando, pedir] = usarPeticion();
  const campo = enlazar(escrito, (cambios) => escribir((antes) => ({ ...antes, ...cambios })));

  if (!abierto) {
    return (
      <div>
        <Boton icono="lapiz" onClick={() => abrir(true)}>
          {escrito.texto === "" ? "Escribir un apunte" : "Seguir con tu apunte"}
        </Boton>
      </div>
    );
  }
  const guardar = async () => {
    const titulo = escrito.titulo.trim() || tituloDesdeElTexto(escrito.texto) || "Sin título";
    const apunte = await pedir(() => orvela.apuntes.escribir(fuente.id, { titulo, contenido_md: escrito.texto }));
    if (apunte === undefined) return;
    olvidar();
    alEscribir(apunte);
  };
  return (
    <div className={estilos.escribir}>
      <CampoDeTexto
        etiqueta="Título de tu apunte"
        placeholder="Si lo dejas en blanco, su primera línea"
        maxLength={LARGO_DEL_TITULO}
        {...campo("titulo")}
      />
      <CampoDeTexto
        ref={yaAbierto ? undefined : enfocar} // lo que se ofrece ya abierto no se lleva el foco
        multilinea
        rows={8}
        maxLength={LARGO_MAXIMO_DE_UN_APUNTE}
        etiqueta="Tu apunte"
        ayuda={
          yaAbierto
            ? "Muchos móviles saben copiar el texto de una foto: pégalo aquí y corrige lo que haga falta. De tu apunte salen preguntas y tarjetas."
            : "Se busca con todo lo demás, y de él salen preguntas y tarjetas."
        }
        {...campo("texto")}
      />
      <div className="fila">
        <Boton
          variante="primario"
          cargando={guardando}
          disabled={escrito.texto.trim() === ""}
          onClick={() => void guardar()}
        >
          Guardar el apunte
        </Boton>
        {!yaAbierto && (
          <Boton variante="fantasma" onClick={() => abrir(false)}>
            Dejarlo
          </Boton>
        )}
      </div>
    </div>
  );
}
