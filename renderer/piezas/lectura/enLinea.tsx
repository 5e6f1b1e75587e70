import type { Token, Tokens } from "marked";
import { type ReactNode, useContext } from "react";
import { type DestinoDeCita, leerDestinoDeCita } from "../../../comun/texto/citas.ts";
import type { TrozoDeFormula } from "./analizar.ts";
import { Citas, IrAlMinuto } from "./contexto.ts";
import { fraseDelEnlace } from "./fraseDelEnlace.ts";
import { enlaceSeguro } from "./enlaceSeguro.ts";
import { leerEntidades } from "./entidades.ts";
import { Formula } from "./Formula.tsx";
import estilos from "./lectura.module.css";

/** El texto seguido de un bloque. Nada de aquí se interpreta como HTML ni se trae de fuera. */
export function EnLinea({ trozos }: { readonly trozos: readonly Token[] | undefined }) {
  const conMinutos = useContext(IrAlMinuto) !== null;
  const leidos = leerEtiquetas(trozos ?? []);
  return (conMinutos ? juntarTextosSueltos(leidos) : leidos).map(pintarEnLinea);
}

/** Las que escriben los modelos a diario, «H<sub>2</sub>O», «10<sup>3</sup>» y el salto dentro de una tabla, y lo subrayado. */
function leerEtiquetas(trozos: readonly Token[]): readonly Token[] {
  if (!trozos.some(({ type }) => type === "html")) return trozos;
  const leidos: Token[] = [];
  for (let i = 0; i < trozos.length; i += 1) {
    const trozo = trozos[i]!;
    const [, abre] = (trozo.type === "html" && /^<(sub|sup|u|br) ?\/?>$/i.exec(trozo.raw)) || [];
    const etiqueta = abre?.toLowerCase();
    const cierra = trozos.findIndex(({ raw }, j) => j > i && raw.toLowerCase() === `</${etiqueta}>`);
    if (etiqueta === "br") leidos.push({ type: "br", raw: trozo.raw });
    else if (!etiqueta || cierra === -1) leidos.push(trozo);
    else {
      leidos.push({ type: etiqueta, raw: trozo.raw, tokens: trozos.slice(i + 1, cierra) });
      i = cierra;
    }
  }
  return leidos;
}

function pintarEnLinea(trozo: Token | TrozoDeFormula, sitio: number): ReactNode {
  const dentro = "tokens" in trozo ? trozo.tokens : undefined;
  switch (trozo.type) {
    case "text":
      return dentro ? <EnLinea key={sitio} trozos={dentro} /> : <TextoConMinutos key={sitio} texto={textoDe(trozo)} />;
    case "escape":
      return textoDe(trozo);
    case "strong":
    case "em":
    case "sub":
    case "sup":
    case "u": {
      const Marca = trozo.type;
      return (
        <Marca key={sitio}>
          <EnLinea trozos={dentro} />
        </Marca>
      );
    }
    case "del":
      return (
        <del key={sitio} className={estilos.apagado}>
          <EnLinea trozos={dentro} />
        </del>
      );
    case "codespan":
      return (
        <code key={sitio} className={estilos.codigo}>
          {(trozo as Tokens.Codespan).text}
        </code>
      );
    case "br":
      return <br key={sitio} />;
    case "formula":
      return <Formula key={sitio} {...(trozo as TrozoDeFormula)} />;
    case "link":
      return <Enlace key={sitio} enlace={trozo as Tokens.Link} />;
    case "image":
      return (
        <span key={sitio} className={estilos.apagado}>
          [imagen: {(trozo as Tokens.Image).text}]
        </span>
      );
    case "html":
      return (
        <span key={sitio} className={estilos.crudo}>
          {trozo.raw}
        </span>
      );
    default:
      return trozo.raw;
  }
}

const textoDe = (trozo: Token | TrozoDeFormula) => leerEntidades("text" in trozo ? String(trozo.text) : trozo.raw);

/** El analizador puede partir en dos la marca de un minuto, y media marca no se reconoce. */
function juntarTextosSueltos(trozos: readonly Token[]): Token[] {
  const juntos: Token[] = [];
  for (const trozo of trozos) {
    const anterior = juntos.at(-1);
    if (anterior && esTextoSuelto(anterior) && esTextoSuelto(trozo)) {
      juntos[juntos.length - 1] = { ...anterior, raw: anterior.raw + trozo.raw, text: anterior.text + trozo.text };
    } else juntos.push(trozo);
  }
  return juntos;
}

const esTextoSuelto = (trozo: Token): trozo is Tokens.Text => trozo.type === "text" && !("tokens" in trozo);

const MINUTO = /\[(\d{1,3}):([0-5]\d)\]/g;

export function TextoConMinutos({ texto }: { readonly texto: string }) {
  const irAlMinuto = useContext(IrAlMinuto);
  if (!irAlMinuto || !texto.includes("[")) return texto;
  const partes: ReactNode[] = [];
  let hecho = 0;
  for (const marca of texto.matchAll(MINUTO)) {
    const [entera, minutos, segundos] = marca;
    const hora = `${minutos}:${segundos}`;
    partes.push(
      texto.slice(hecho, marca.index),
      <button
        key={marca.index}
        type="button"
        className={estilos.minuto}
        data-minuto=""
        data-al-empezar={marca.index === 0 || texto[marca.index - 1] === "\n" || undefined}
        aria-label={`Ir al minuto ${hora} de la clase`}
        onClick={() => irAlMinuto(Number(minutos) * 60 + Number(segundos))}
      >
        {hora}
      </button>,
    );
    hecho = marca.index + entera.length;
  }
  return [...partes, texto.slice(hecho)];
}

function Enlace({ enlace }: { readonly enlace: Tokens.Link }) {
  const contenido = <EnLinea trozos={enlace.tokens} />;
  const cita = leerDestinoDeCita(enlace.href);
  if (cita) return <EnlaceDeCita {...cita}>{contenido}</EnlaceDeCita>;
  const direccion = enlaceSeguro(enlace.href);
  if (!direccion) return <span className={estilos.apagado}>{contenido}</span>;
  return (
    <a href={direccion} target="_blank" rel="noreferrer noopener">
      {contenido}
    </a>
  );
}

function EnlaceDeCita({ tipo, id, children }: DestinoDeCita & { readonly children: ReactNode }) {
  const deAqui = useContext(Citas);
  const cita = deAqui?.citas.find((una) => una.tipo === tipo && una.id === id);
  if (!deAqui || !cita) return children;
  return (
    <button
      type="button"
      className={estilos.cita}
      onClick={({ currentTarget }) => deAqui.alCitar(cita, fraseDelEnlace(currentTarget))}
    >
      {children}
      <span className="solo-lector">
        {" "}
        (abrir {tipo === "apunte" ? "el apunte" : "el material"} «{cita.titulo}»)
      </span>
    </button>
  );
}
