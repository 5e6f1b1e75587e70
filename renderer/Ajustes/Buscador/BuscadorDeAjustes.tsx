import { type KeyboardEvent, useEffect, useId, useRef, useState } from "react";
import { pestanasDeAjustes } from "../../almacenes/index.ts";
import { CampoDeTexto, Icono, unir } from "../../kit/index.ts";
import { buscarEnAjustes, type Condicion } from "./buscarEnAjustes.ts";
import estilos from "./BuscadorDeAjustes.module.css";
import type { EntradaDelIndice } from "./indice.ts";

const LARGO_MINIMO = 2;

const tituloDePestana = (clave: string) => pestanasDeAjustes.find((pestana) => pestana.clave === clave)?.titulo ?? "";

interface Props {
  readonly disponibles: readonly Condicion[];
  readonly alElegir: (entrada: EntradaDelIndice) => void;
}

/** Encuentra un ajuste por las palabras de quien lo busca y lleva a su losa. */
export function BuscadorDeAjustes({ disponibles, alElegir }: Props) {
  const [texto, ponerTexto] = useState("");
  const [activo, ponerActivo] = useState<number | null>(null);
  const sitio = useRef<HTMLDivElement>(null);
  const id = useId();
  const abierta = texto.trim().length >= LARGO_MINIMO;
  const hallados = abierta ? buscarEnAjustes(texto, disponibles) : [];

  const escribir = (nuevo: string) => {
    ponerTexto(nuevo);
    ponerActivo(null);
  };
  const elegir = (entrada: EntradaDelIndice) => {
    escribir("");
    alElegir(entrada);
  };

  useEffect(() => {
    if (!abierta) return;
    const alApretarFuera = ({ target }: PointerEvent) => {
      if (!sitio.current?.contains(target as Node)) escribir("");
    };
    document.addEventListener("pointerdown", alApretarFuera);
    return () => document.removeEventListener("pointerdown", alApretarFuera);
  }, [abierta]);

  const alPulsarTecla = (suceso: KeyboardEvent) => {
    if (suceso.key === "Escape") return escribir("");
    const cuantos = hallados.length;
    if (cuantos === 0) return;
    if (suceso.key === "ArrowDown") ponerActivo(activo === null ? 0 : (activo + 1) % cuantos);
    else if (suceso.key === "ArrowUp") ponerActivo(((activo ?? 0) - 1 + cuantos) % cuantos);
    else if (suceso.key === "Enter") elegir(hallados[activo ?? 0]!);
    else return;
    suceso.preventDefault();
  };

  return (
    <div ref={sitio} className={estilos.buscador}>
      <Icono nombre="buscar" tam={18} />
      <CampoDeTexto
        id={id}
        type="search"
        role="combobox"
        etiqueta="Buscar un ajuste"
        etiquetaOculta
        placeholder="Buscar un ajuste: «letra grande», «modo oscuro», «gasto»…"
        autoComplete="off"
        spellCheck={false}
        aria-expanded={abierta}
        aria-controls={`${id}-lista`}
        aria-activedescendant={activo === null ? undefined : `${id}-r${activo}`}
        aria-autocomplete="list"
        value={texto}
        onChange={({ currentTarget }) => escribir(currentTarget.value)}
        onKeyDown={alPulsarTecla}
      />
      <div className={unir(estilos.desplegable, "flotante")} hidden={!abierta}>
        <div id={`${id}-lista`} role="listbox" aria-label="Ajustes encontrados">
          {hallados.map((entrada, i) => (
            // El teclado la maneja desde el campo: ahí se queda el foco mientras se elige.
            // oxlint-disable-next-line jsx-a11y/click-events-have-key-events
            <div
              key={entrada.id}
              id={`${id}-r${i}`}
              role="option"
              tabIndex={-1}
              aria-selected={i === activo}
              className={estilos.hallado}
              onPointerMove={() => ponerActivo(i)}
              onClick={() => elegir(entrada)}
            >
              <span className={estilos.titulo}>{entrada.titulo}</span>
              <span className="nota">{tituloDePestana(entrada.pestana)}</span>
              <span className={`nota ${estilos.que}`}>{entrada.que}</span>
            </div>
          ))}
        </div>
        {abierta && hallados.length === 0 && (
          <p role="status" className={estilos.nada}>
            Aquí no hay ningún ajuste que se llame así. Si lo que buscas es cómo funciona algo, la pestaña «Guía» lo
            explica y también se busca.
          </p>
        )}
      </div>
    </div>
  );
}
