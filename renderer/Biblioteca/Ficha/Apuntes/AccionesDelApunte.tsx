import { type RefObject, useState } from "react";
import type { Apunte } from "../../../../bridge/contrato/apuntes.ts";
import { AlmacenDeAvisos, hacerConAviso, pedirConAviso } from "../../../almacenes/index.ts";
import { Boton } from "../../../kit/index.ts";
import { orvela } from "../../../puente.ts";
import estilos from "./apuntes.module.css";
import { BorrarApunte } from "./BorrarApunte.tsx";

interface Props {
  readonly apunte: Apunte;
  /** Donde está pintado: de ahí se fotografía un mapa. */
  readonly vista: RefObject<HTMLElement | null>;
  /** Si se ve la fuente al lado; nada cuando no tiene texto que enseñar. */
  readonly alLado: boolean | null;
  readonly ponerAlLado: (alLado: boolean) => void;
  readonly alRehacer: (() => void) | null;
  readonly rehaciendo: boolean;
  readonly alCambiar: () => Promise<void>;
  readonly alBorrar: () => unknown;
}

type Formato = "pdf" | "md" | "svg" | "png";

const NOMBRES: Readonly<Record<Formato, string>> = { pdf: "PDF", md: "Markdown", svg: "SVG", png: "PNG" };

export function AccionesDelApunte({ apunte, vista, alLado, ponerAlLado, alCambiar, alBorrar, ...rehacer }: Props) {
  const { id, favorito, formato } = apunte;
  const [guardando, ponerGuardando] = useState<Formato | null>(null);
  const [borrando, ponerBorrando] = useState(false);
  const esMapa = formato !== "markdown";

  const guardar = async (como: Formato) => {
    if (guardando) return;
    ponerGuardando(como);
    const guardado = await pedirConAviso(() => exportar(apunte, como, vista.current));
    if (guardado) {
      AlmacenDeAvisos.getState().mostrar(
        `${como === "svg" || como === "png" ? "Mapa guardado" : "Guardado"} en ${NOMBRES[como]}.`,
      );
    }
    ponerGuardando(null);
  };
  const marcar = async () => {
    if (await hacerConAviso(() => orvela.apuntes.guardar(id, { favorito: !favorito }))) await alCambiar();
  };

  return (
    <div className={estilos.acciones}>
      {rehacer.alRehacer && (
        <Boton tamano="sm" icono="hoja" cargando={rehacer.rehaciendo} onClick={rehacer.alRehacer}>
          Rehacer los apuntes
        </Boton>
      )}
      <Boton tamano="sm" activo={favorito} onClick={() => void marcar()}>
        Favorito
      </Boton>
      {alLado !== null && (
        <Boton tamano="sm" activo={alLado} onClick={() => ponerAlLado(!alLado)}>
          {alLado ? "Quitar la fuente de al lado" : "Ver la fuente al lado"}
        </Boton>
      )}
      {(esMapa ? (["pdf", "md", "svg", "png"] as const) : (["pdf", "md"] as const)).map((como) => (
        <Boton
          key={como}
          variante="fantasma"
          tamano="sm"
          cargando={guardando === como}
          onClick={() => void guardar(como)}
        >
          Guardar en {NOMBRES[como]}
        </Boton>
      ))}
      <Boton variante="fantasma" tamano="sm" icono="papelera" onClick={() => ponerBorrando(true)}>
        Borrar
      </Boton>
      <BorrarApunte apunte={borrando ? apunte : null} alCerrar={() => ponerBorrando(false)} alBorrar={alBorrar} />
    </div>
  );
}

/** Nada si se cancela al elegir dónde. */
async function exportar({ id, formato }: Apunte, como: Formato, vista: HTMLElement | null) {
  switch (como) {
    case "pdf":
      return orvela.papel.guardar({ que: formato === "markdown" ? "apunte" : "mapa", id });
    case "md":
      return orvela.apuntes.exportarMd(id);
    case "svg":
      return orvela.papel.exportarMapa({ id, formato: "svg" });
    case "png":
      return orvela.papel.exportarMapa({ id, formato: "png", recuadro: dondeEstaElMapa(vista) });
    default:
      return como satisfies never;
  }
}

/** Se fotografía lo que se ve: el mapa tiene que estar en pantalla. */
function dondeEstaElMapa(vista: HTMLElement | null) {
  const mapa = vista?.querySelector('figure [role="region"]:not([hidden])');
  if (!mapa) throw new Error("El mapa no está en pantalla: no hay nada que capturar.");
  mapa.scrollIntoView({ block: "nearest" });
  const { x, y, width, height } = mapa.getBoundingClientRect();
  return { x, y, width, height };
}
