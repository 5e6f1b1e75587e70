import { unir } from "../../kit/index.ts";
import estilos from "./LecturaDelDia.module.css";
import { type BloqueDelDiario, leerBloquesDelDiario, type TrozoDeTexto } from "./marcas.ts";

/** Lo escrito, con sus marcas dibujadas. */
export const LecturaDelDia = ({ texto }: { readonly texto: string }) => (
  <div className={estilos.lectura}>
    {leerBloquesDelDiario(texto).map((bloque, i) => (
      <Bloque key={i} bloque={bloque} />
    ))}
  </div>
);

function Bloque({ bloque: { tipo, nivel, trozos } }: { readonly bloque: BloqueDelDiario }) {
  const dentro = trozos.map((trozo, i) => <Trozo key={i} trozo={trozo} />);
  switch (tipo) {
    case "titulo":
      return <h3 className={nivel > 2 ? estilos.subtitulo : estilos.titulo}>{dentro}</h3>;
    case "cita":
      return <blockquote className={estilos.cita}>{dentro}</blockquote>;
    case "lista":
      return <p className={estilos.punto}>{dentro}</p>;
    case "parrafo":
      return <p className={unir(trozos.length === 0 && estilos.vacio)}>{dentro}</p>;
    default:
      return tipo satisfies never;
  }
}

function Trozo({ trozo: { texto, negrita, cursiva } }: { readonly trozo: TrozoDeTexto }) {
  const enCursiva = cursiva ? <em>{texto}</em> : texto;
  return negrita ? <strong>{enCursiva}</strong> : enCursiva;
}
