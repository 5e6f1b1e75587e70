import { useRef, useState } from "react";
import { enMayuscula } from "../../comun/texto/textos.ts";
import {
  CORRESPONDENCIAS_DE_TIEMPOS,
  type CorrespondenciaDeTiempos,
  NOTA_CUADRO_CATALAN,
  NOTA_TABLA_INGLESA,
} from "../../comun/verbos/correspondencias.ts";
import { type LenguaDeVerbos, NOMBRE_DE_LA_LENGUA } from "../../comun/verbos/lenguas.ts";
import { VERBO_MODELO } from "../../comun/verbos/nombres.ts";
import { CampoDeSeleccion, CampoDeTexto, Insignia, Losa } from "../kit/index.ts";
import { QuizaBuscas } from "./QuizaBuscas.tsx";
import { OtroNombre } from "./Tabla/OtroNombre.tsx";
import { PersonasDelTiempo } from "./Tabla/PersonasDelTiempo.tsx";
import { type Columna, usarColumnas } from "./usarColumnas.ts";
import estilos from "./Verbos.module.css";

/** Un tiempo español y los que hacen su papel en las otras lenguas. */
export function LadoALado({ lenguas }: { readonly lenguas: readonly LenguaDeVerbos[] }) {
  const [fila, elegir] = useState(CORRESPONDENCIAS_DE_TIEMPOS[0]!);
  const [verbos, ponerVerbos] = useState(VERBO_MODELO);
  const columnas = usarColumnas(lenguas, verbos);
  const campos = useRef<Partial<Record<LenguaDeVerbos, HTMLElement | null>>>({});
  const elegirVerbo = (lengua: LenguaDeVerbos, verbo: string) => {
    campos.current[lengua]?.focus();
    ponerVerbos({ ...verbos, [lengua]: verbo });
  };
  return (
    <div className="columna-16">
      <div className={estilos.eleccion}>
        <CampoDeSeleccion
          etiqueta="Tiempo"
          value={fila.id}
          opciones={CORRESPONDENCIAS_DE_TIEMPOS.map(({ id, nombre }) => ({ valor: id, titulo: nombre }))}
          onChange={({ target }) => elegir(CORRESPONDENCIAS_DE_TIEMPOS.find(({ id }) => id === target.value) ?? fila)}
        />
        {lenguas.map((lengua) => (
          <CampoDeTexto
            key={lengua}
            ref={(campo) => void (campos.current[lengua] = campo)}
            etiqueta={`Verbo en ${NOMBRE_DE_LA_LENGUA[lengua]}`}
            lang={lengua}
            value={verbos[lengua]}
            maxLength={60}
            autoComplete="off"
            autoCapitalize="off"
            spellCheck={false}
            onChange={({ target }) => ponerVerbos({ ...verbos, [lengua]: target.value })}
          />
        ))}
      </div>
      <Equivalencia fila={fila} lenguas={lenguas} />
      <div className={estilos.columnas}>
        {lenguas.map((lengua) => (
          <Losa key={lengua} titulo={enMayuscula(NOMBRE_DE_LA_LENGUA[lengua])}>
            <TiemposDeLaFila lengua={lengua} tiempos={fila[lengua]} columna={columnas[lengua]} />
            {/* Debajo: mientras se teclea van y vienen, y la tabla no se mueve. */}
            <QuizaBuscas
              palabras={columnas[lengua]?.quizas ?? []}
              lengua={lengua}
              alElegir={(verbo) => elegirVerbo(lengua, verbo)}
            />
          </Losa>
        ))}
      </div>
    </div>
  );
}

interface PropsDeEquivalencia {
  readonly fila: CorrespondenciaDeTiempos;
  readonly lenguas: readonly LenguaDeVerbos[];
}

/** Hasta dónde se puede decir que son el mismo tiempo, y quién lo dice. */
function Equivalencia({ fila: { catalan, ingles, notaCatalan, notaIngles }, lenguas }: PropsDeEquivalencia) {
  const conCatalan = lenguas.includes("ca");
  const conIngles = lenguas.includes("en");
  if (!conCatalan && !conIngles) return null;
  const fuentes = [conCatalan && NOTA_CUADRO_CATALAN, conIngles && NOTA_TABLA_INGLESA].filter(Boolean);
  return (
    <div className={estilos.equivalencia}>
      <p className="fila">
        {conCatalan && (
          <Insignia tono={catalan === "misma_forma" ? "accion" : "aviso"}>
            Catalán: {catalan === "misma_forma" ? "la misma forma" : "con matices"}
          </Insignia>
        )}
        {conIngles && (
          <Insignia tono="aviso">Inglés: {ingles === "no_hay" ? "sin equivalente en su tabla" : "aproximada"}</Insignia>
        )}
      </p>
      {conCatalan && notaCatalan && <p>{notaCatalan}</p>}
      {conIngles && notaIngles && <p>{notaIngles}</p>}
      <p className={estilos.nota}>Fuentes: {fuentes.join("; ")}.</p>
    </div>
  );
}

interface PropsDeTiempos {
  readonly lengua: LenguaDeVerbos;
  readonly tiempos: readonly string[];
  readonly columna: Columna | undefined;
}

function TiemposDeLaFila({ lengua, tiempos, columna }: PropsDeTiempos) {
  if (columna?.mensaje) return <p role="status">{columna.mensaje}</p>;
  if (tiempos.length === 0) {
    return (
      <p>
        {lengua === "en"
          ? "La tabla del temario de inglés no le da un equivalente."
          : "Sin equivalente en esta lengua."}
      </p>
    );
  }
  const { tabla, personas } = columna ?? {};
  return tiempos.map((id) => {
    const tiempo = tabla?.modos.flatMap((modo) => modo.tiempos).find((uno) => uno.id === id);
    if (!tiempo) return <p key={id}>…</p>;
    return (
      <section key={id} className={estilos.tiempoDeLado}>
        <h3 lang={lengua}>{tiempo.nombre}</h3>
        <OtroNombre lengua={lengua} nombre={tiempo.otroNombre} />
        <PersonasDelTiempo lengua={lengua} casillas={tiempo.casillas} personas={personas?.[id] ?? []} />
      </section>
    );
  });
}
