import { Losa } from "../../kit/index.ts";
import comunes from "../losas.module.css";
import estilos from "./LoQueFalta.module.css";

interface Falta {
  readonly que: string;
  readonly hoy: string;
  readonly mientras: string;
}

/** Lo que le falta a lo que ya está hecho. Una sección que llegará no va aquí: lo dice ella al abrirla. */
const loQueFalta: readonly { readonly tema: string; readonly cosas: readonly Falta[] }[] = [
  {
    tema: "Las fotos y los PDF escaneados",
    cosas: [
      {
        que: "Leer lo que pone en una foto, en Windows",
        hoy: "En el Mac, el lector del propio ordenador pasa a texto lo que pone en una foto. Windows no trae ninguno: la foto se guarda, pero sin texto, y no se puede buscar dentro de ella.",
        mientras: "escribe lo que te importe de la foto en una nota de su asignatura.",
      },
      {
        que: "Sacar el texto de un PDF escaneado",
        hoy: "Un PDF hecho de fotos entra en la Biblioteca, dice que está escaneado y se queda sin texto.",
        mientras: "pásale antes un programa que reconozca el texto, y sube el resultado.",
      },
      {
        que: "Ver la foto en la Biblioteca",
        hoy: "La ficha de una foto enseña su texto, no la imagen. Si no tiene texto, parece vacía.",
        mientras: "ábrela desde su ficha con «Abrir el original».",
      },
    ],
  },
];

export const LoQueFalta = () => (
  <Losa
    ancla="ajuste-lo-que-falta"
    titulo="Lo que falta"
    ayuda="Lo que ORVELA todavía no hace, dicho aquí para que no lo descubras buscándolo. Va por temas, y cada línea cuenta qué puedes hacer mientras tanto."
    pie="Lo que sigue sin construirse dentro de las secciones que ya funcionan."
  >
    {loQueFalta.map(({ tema, cosas }) => (
      <section key={tema} className={comunes.grupo}>
        <h3 className={comunes.titulo}>{tema}</h3>
        <ul className={estilos.lista}>
          {cosas.map(({ que, hoy, mientras }) => (
            <li key={que}>
              <p className={estilos.que}>{que}</p>
              <p className={comunes.nota}>{hoy}</p>
              <p>Mientras tanto: {mientras}</p>
            </li>
          ))}
        </ul>
      </section>
    ))}
  </Losa>
);
