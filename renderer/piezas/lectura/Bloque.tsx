import type { Token, Tokens } from "marked";
import type { ReactNode } from "react";
import type { TrozoDeFormula } from "./analizar.ts";
import { Desplazable } from "./Desplazable.tsx";
import { EnLinea } from "./enLinea.tsx";
import { Formula } from "./Formula.tsx";
import estilos from "./lectura.module.css";

/** `desde` es el nivel que toma el título más alto del texto, para que encaje bajo los de la página. */
export function pintarBloque(bloque: Token | TrozoDeFormula, sitio: number, desde: number): ReactNode {
  switch (bloque.type) {
    case "space":
      return null;
    case "heading":
      return <Titulo key={sitio} titulo={bloque as Tokens.Heading} desde={desde} />;
    case "paragraph":
      return (
        <p key={sitio}>
          <EnLinea trozos={(bloque as Tokens.Paragraph).tokens} />
        </p>
      );
    case "list":
      return <Lista key={sitio} lista={bloque as Tokens.List} desde={desde} />;
    case "code":
      return (
        <Desplazable key={sitio} nombre="Código">
          <pre className={estilos.bloqueDeCodigo}>{(bloque as Tokens.Code).text}</pre>
        </Desplazable>
      );
    case "blockquote":
      return (
        <blockquote key={sitio}>
          {(bloque as Tokens.Blockquote).tokens.map((uno, i) => pintarBloque(uno, i, desde))}
        </blockquote>
      );
    case "hr":
      return <hr key={sitio} />;
    case "table":
      return <Tabla key={sitio} tabla={bloque as Tokens.Table} />;
    case "formula":
      return (
        <p key={sitio}>
          <Formula {...(bloque as TrozoDeFormula)} />
        </p>
      );
    case "html":
      return (
        <p key={sitio} className={estilos.crudo}>
          {bloque.raw}
        </p>
      );
    default:
      return bloque.raw ? <p key={sitio}>{bloque.raw}</p> : null;
  }
}

function Titulo({ titulo, desde }: { readonly titulo: Tokens.Heading; readonly desde: number }) {
  const Elemento = `h${Math.min(6, titulo.depth + desde - 1) as 1 | 2 | 3 | 4 | 5 | 6}` as const;
  return (
    <Elemento data-hondura={Math.min(4, titulo.depth)} data-titulo={titulo.text}>
      <EnLinea trozos={titulo.tokens} />
    </Elemento>
  );
}

const ANUNCIA_OTRA = /:[*_\s]*$/;

/** Markdown cuenta de uno en uno, pero en un examen al que le faltan preguntas cada una conserva su número. */
function leerNumeros({ items }: Tokens.List): number[] {
  let ultimo = -1; // hay listas que empiezan en el cero
  const escritos = items.map(({ raw }) => Number.parseInt(raw, 10) || 0);
  // Si alguno baja son varias cuentas, y vale lo escrito: detrás de las cuatro soluciones del ejercicio 2 viene el 3.
  if (escritos.some((suyo, i) => suyo < (escritos[i - 1] ?? 0))) return escritos;
  return escritos.map((suyo, i) => {
    // «1. Eucariotas. Sus partes son:» y, en el renglón siguiente, «1. Membrana»: la segunda cuenta empieza ahí.
    const laAnuncian = ANUNCIA_OTRA.test(items[i - 1]?.raw ?? "") && !ANUNCIA_OTRA.test(items[i]!.raw);
    const esOtra = suyo === escritos[i - 1] && (escritos[i + 1] === suyo + 1 || laAnuncian);
    return (ultimo = esOtra ? suyo : Math.max(ultimo + 1, suyo));
  });
}

function Lista({ lista, desde }: { readonly lista: Tokens.List; readonly desde: number }) {
  const numeros = lista.ordered ? leerNumeros(lista) : [];
  const elementos = lista.items.map((elemento, i) => (
    <li key={i} value={numeros[i]} className={elemento.task ? estilos.porHacer : undefined}>
      {elemento.tokens.map((trozo, j) => pintarDentroDelElemento(trozo, j, desde))}
    </li>
  ));
  return lista.ordered ? <ol>{elementos}</ol> : <ul>{elementos}</ul>;
}

function pintarDentroDelElemento(trozo: Token, sitio: number, desde: number): ReactNode {
  if (trozo.type === "text") return <EnLinea key={sitio} trozos={(trozo as Tokens.Text).tokens ?? [trozo]} />;
  if (trozo.type === "checkbox") return (trozo as Tokens.Checkbox).checked ? "☑ " : "☐ ";
  return pintarBloque(trozo, sitio, desde);
}

/** Con la esquina vacía es de doble entrada: lo primero de cada fila dice de quién es, y un lector de pantalla lo repite. */
function Tabla({ tabla }: { readonly tabla: Tokens.Table }) {
  const deDobleEntrada = tabla.header[0]?.text === "";
  const pintar = (celda: Tokens.TableCell, sitio: number, scope: "col" | "row" | null) => {
    const dentro = <EnLinea trozos={celda.tokens} />;
    return scope && celda.text !== "" ? (
      <th key={sitio} scope={scope}>
        {dentro}
      </th>
    ) : (
      <td key={sitio}>{dentro}</td>
    );
  };
  return (
    <Desplazable nombre="Tabla">
      <table>
        <thead>
          <tr>{tabla.header.map((celda, i) => pintar(celda, i, "col"))}</tr>
        </thead>
        <tbody>
          {tabla.rows.map((fila, i) => (
            <tr key={i}>{fila.map((celda, j) => pintar(celda, j, deDobleEntrada && j === 0 ? "row" : null))}</tr>
          ))}
        </tbody>
      </table>
    </Desplazable>
  );
}
