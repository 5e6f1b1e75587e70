import { type NivelDeVerbos, type TipoDeEjercicio, TIPOS_DE_EJERCICIO } from "../../comun/verbos/lenguas.ts";
import { Boton, CampoDeSeleccion, Interruptor, Losa } from "../kit/index.ts";
import { usarFocoPerdido } from "../piezas/index.ts";
import estilos from "./Verbos.module.css";

export interface Eleccion {
  readonly nivel: NivelDeVerbos;
  readonly cuantos: number;
  readonly tipos: readonly TipoDeEjercicio[];
}
export const DE_SALIDA: Eleccion = { nivel: "inicial", cuantos: 10, tipos: TIPOS_DE_EJERCICIO };

const NIVELES_DE_PRACTICA: readonly { readonly valor: NivelDeVerbos; readonly titulo: string }[] = [
  { valor: "inicial", titulo: "Inicial" },
  { valor: "medio", titulo: "Medio" },
  { valor: "avanzado", titulo: "Avanzado" },
];
const CUANTOS = [5, 10, 20].map((cuantos) => ({ valor: String(cuantos), titulo: String(cuantos) }));

const QUE_ES_CADA_TIPO: Readonly<Record<TipoDeEjercicio, { readonly titulo: string; readonly pie: string }>> = {
  conjugar: { titulo: "Conjugar", pie: "Un verbo, un tiempo y una persona: escribe la forma." },
  identificar: { titulo: "Identificar", pie: "Una forma: di de qué verbo, tiempo y persona es." },
  elegir: { titulo: "Elegir el tiempo", pie: "Una frase con hueco en la que decide el contexto." },
  transformar: {
    titulo: "Transformar",
    pie: "Pasiva, estilo indirecto (inglés) o concordancia de tiempos (castellano).",
  },
};

interface Props {
  readonly eleccion: Eleccion;
  readonly alElegir: (eleccion: Eleccion) => void;
  readonly ocupado: boolean;
  readonly alEmpezar: () => void;
}

export function ElegirLaPractica({ eleccion, alElegir, ocupado, alEmpezar }: Props) {
  const { nivel, cuantos, tipos } = eleccion;
  const empezar = usarFocoPerdido<HTMLButtonElement>();
  return (
    <Losa titulo="Practicar" ayudaDe="verbos">
      <div className="columna-16">
        <div className={estilos.eleccion}>
          <CampoDeSeleccion
            etiqueta="Nivel"
            value={nivel}
            opciones={NIVELES_DE_PRACTICA}
            onChange={({ target }) => alElegir({ ...eleccion, nivel: target.value as NivelDeVerbos })}
          />
          <CampoDeSeleccion
            etiqueta="Cuántos"
            value={String(cuantos)}
            opciones={CUANTOS}
            onChange={({ target }) => alElegir({ ...eleccion, cuantos: Number(target.value) })}
          />
        </div>
        <div role="group" aria-label="Tipos de ejercicio" className={estilos.tipos}>
          {TIPOS_DE_EJERCICIO.map((tipo) => (
            <Interruptor
              key={tipo}
              etiqueta={QUE_ES_CADA_TIPO[tipo].titulo}
              pie={QUE_ES_CADA_TIPO[tipo].pie}
              encendido={tipos.includes(tipo)}
              alCambiar={(encendido) =>
                alElegir({ ...eleccion, tipos: encendido ? [...tipos, tipo] : tipos.filter((otro) => otro !== tipo) })
              }
            />
          ))}
        </div>
        <p className={estilos.nota}>
          Los verbos salen de las tablas del motor, nunca de la regla general. Lo que falles va a tu repaso de siempre,
          una tarjeta por verbo y tiempo.
        </p>
        <div>
          <Boton ref={empezar} variante="primario" cargando={ocupado} disabled={tipos.length === 0} onClick={alEmpezar}>
            Empezar
          </Boton>
        </div>
      </div>
    </Losa>
  );
}
