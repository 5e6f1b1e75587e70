import { type ReactNode, useEffect, useRef, useState } from "react";
import { AlmacenDelAspecto, Boton, usarBrillo } from "../../kit/index.ts";
import { VistaDeLectura } from "../lectura/index.ts";
import estilos from "./diagrama.module.css";

interface PropsDeDiagrama {
  readonly formato: "mermaid" | "markmap";
  readonly contenido: string;
  readonly titulo?: string | undefined;
  /** Qué más se puede hacer si no se deja dibujar. */
  readonly siFalla?: ReactNode;
}

/** Un esquema o un diagrama, dibujado con los colores del tema. Si no se puede, queda el texto del que sale. */
export function Diagrama({ formato, contenido, titulo, siFalla }: PropsDeDiagrama) {
  const hueco = useRef<HTMLDivElement>(null);
  const tema = `${AlmacenDelAspecto(({ paleta }) => paleta)}-${usarBrillo()}`;
  const [estado, ponerEstado] = useState<"pintando" | "pintado" | "fallido">("pintando");

  useEffect(() => {
    const { current: region } = hueco;
    if (!region) return;
    let vigente = true;
    const ponerSiVale = (nuevo: "pintado" | "fallido") => {
      if (vigente) ponerEstado(nuevo);
    };
    ponerEstado("pintando");
    // Cada dibujo tiene su propio sitio: si otro lo adelanta, lo que acabe pintando éste ya no se ve.
    const lienzo = document.createElement("div");
    region.replaceChildren(lienzo);
    dibujar(formato, contenido, lienzo).then(
      () => ponerSiVale("pintado"),
      (fallo: unknown) => {
        console.error("[mapa] no se ha podido pintar:", fallo);
        ponerSiVale("fallido");
      },
    );
    return () => {
      vigente = false;
    };
  }, [formato, contenido, tema]);

  const fallido = estado === "fallido";
  return (
    <figure className={estilos.diagrama} data-mapa-fallido={fallido || undefined}>
      {titulo && <figcaption className={estilos.titulo}>{titulo}</figcaption>}
      <div
        ref={hueco}
        // Sin esto no se podría recorrer con el teclado un mapa más grande que su hueco.
        // oxlint-disable-next-line jsx-a11y/no-noninteractive-tabindex
        tabIndex={0}
        role="region"
        aria-label={titulo ?? "Esquema del tema"}
        className={estilos.region}
        hidden={fallido}
      />
      {estado === "pintando" && <p className={estilos.nota}>Pintando el esquema…</p>}
      {fallido ? (
        <>
          <EsquemaFallido formato={formato} contenido={contenido} />
          {siFalla}
        </>
      ) : (
        <TextoDelEsquema formato={formato} contenido={contenido} />
      )}
    </figure>
  );
}

/** Los dibujantes pesan más que el resto del programa junto: cada uno llega cuando hace falta. */
async function dibujar(formato: PropsDeDiagrama["formato"], contenido: string, donde: HTMLElement): Promise<void> {
  if (formato === "mermaid") await (await import("./dibujarDiagrama.ts")).dibujarDiagrama(contenido, donde);
  else await (await import("./dibujarEsquema.ts")).dibujarEsquema(contenido, donde);
}

type SoloElTexto = Pick<PropsDeDiagrama, "formato" | "contenido">;

function EsquemaFallido(texto: SoloElTexto) {
  const [abierto, ponerAbierto] = useState(false);
  return (
    <>
      <p>
        Este esquema no se ha podido dibujar. El texto del que sale sigue aquí entero, y volver a crearlo suele
        arreglarlo.
      </p>
      <Boton tamano="sm" variante="fantasma" aria-expanded={abierto} onClick={() => ponerAbierto(!abierto)}>
        {abierto ? "Ocultar el texto" : "Ver el texto del esquema"}
      </Boton>
      {/* En papel no hay botón que pulsar: el texto sale siempre. */}
      <div className={abierto ? undefined : estilos.soloEnPapel}>
        <TextoDelDiagrama {...texto} />
      </div>
    </>
  );
}

const TextoDelEsquema = (texto: SoloElTexto) => (
  <details className={estilos.texto}>
    <summary>Ver el esquema como texto</summary>
    <TextoDelDiagrama {...texto} />
  </details>
);

/** Lo que dice el dibujo, para cuando no lo hay. */
export const TextoDelDiagrama = ({ formato, contenido }: SoloElTexto) => (
  <div className={estilos.contenido}>
    {formato === "markmap" ? <VistaDeLectura texto={contenido} desde={4} /> : <pre>{contenido}</pre>}
  </div>
);
