import { type FormEvent, useState } from "react";
import { unir } from "../../../kit/index.ts";
import { BotonComprobar } from "../../enJuego/BotonComprobar.tsx";
import { pasarConIntro } from "../../enJuego/pasarConIntro.ts";
import estilos from "../DeVerbos.module.css";
import type { Preguntando } from "../forma.ts";

export function TablaConAgujeros({ pregunta, correccion, enviando, responder }: Preguntando<"tabla_con_agujeros">) {
  const { verbo, sentido, nombreDelTiempo, filas, lengua } = pregunta;
  const huecos = filas.filter(({ formas, vacia }) => formas === null && vacia === null);
  const [escritas, ponerEscritas] = useState<readonly string[]>(() => huecos.map(() => ""));
  const comprobar = (suceso: FormEvent) => {
    suceso.preventDefault();
    void responder({ agujeros: escritas });
  };
  return (
    // oxlint-disable-next-line jsx-a11y/no-noninteractive-element-interactions -- Intro es de las casillas de dentro
    <form className="columna-16" onSubmit={comprobar} onKeyDown={pasarConIntro}>
      <p className={estilos.enunciado}>
        <strong lang={lengua}>«{verbo}»</strong>
        {sentido !== null && ` (${sentido})`}, {nombreDelTiempo}. Rellena las casillas vacías.
      </p>
      <table aria-label={`«${verbo}», ${nombreDelTiempo}`} className={estilos.tabla} data-foco="contestar">
        <tbody>
          {filas.map((fila) => {
            const hueco = huecos.indexOf(fila);
            const corregida = correccion?.casillas?.[hueco];
            return (
              <tr key={fila.persona}>
                <th scope="row" lang={lengua}>
                  {fila.persona}
                </th>
                <td lang={lengua}>
                  {fila.vacia !== null && `Vacía: ${fila.vacia}`}
                  {fila.formas?.join(" / ")}
                  {hueco >= 0 && (
                    <input
                      aria-label={`${verbo}, ${fila.persona}`}
                      maxLength={120}
                      autoComplete="off"
                      autoCapitalize="off"
                      spellCheck={false}
                      className={unir(corregida && (corregida.bien ? estilos.bien : estilos.mal))}
                      value={escritas[hueco]}
                      readOnly={correccion !== null}
                      onChange={({ target }) => ponerEscritas(escritas.with(hueco, target.value))}
                    />
                  )}
                  {corregida && (
                    <span className={estilos.juicio} lang="es">
                      {corregida.bien ? "✓ bien" : `✗ no: ${corregida.buenas.join(" / ")}`}
                      {corregida.pista !== null && ` · ${corregida.pista}`}
                    </span>
                  )}
                </td>
              </tr>
            );
          })}
        </tbody>
      </table>
      <BotonComprobar hecha={correccion !== null} enviando={enviando} disabled={false} />
    </form>
  );
}
