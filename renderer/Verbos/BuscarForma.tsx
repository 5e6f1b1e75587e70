import { useState } from "react";
import type { RespuestaDeBuscar } from "../../bridge/contrato/verbos.ts";
import { fraseDeLecturas } from "./frases.ts";
import { entreComillas } from "../../comun/texto/textos.ts";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { rotuloDeVariante } from "../../comun/verbos/nombres.ts";
import { Boton, Fallo, Insignia, Losa } from "../kit/index.ts";
import { orvela } from "../puente.ts";
import { CampoYBoton } from "./CampoYBoton.tsx";
import { FIABILIDADES } from "./Tabla/fiabilidad.ts";
import { usarPregunta } from "./usarPregunta.ts";
import estilos from "./Verbos.module.css";

const EJEMPLOS_DE_FORMAS: Readonly<Record<LenguaDeVerbos, string>> = {
  es: "fuimos, anduviera, nosotros vinimos…",
  ca: "vaig anar, venen, tingués…",
  en: "went, lay, she has been…",
};

interface Props {
  readonly lengua: LenguaDeVerbos;
  readonly alVerSuTabla: (infinitivo: string) => void;
}

export function BuscarForma({ lengua, alVerSuTabla }: Props) {
  const [forma, escribir] = useState("");
  const { datos, fallo, ocupado, preguntar } = usarPregunta<RespuestaDeBuscar>();
  const buscar = (cual: string) => void preguntar(() => orvela.verbos.buscar({ lengua, forma: cual }));
  return (
    <div className="columna-16">
      <CampoYBoton
        etiqueta="Una forma verbal"
        ayuda={`Con el pronombre delante, se queda con esa persona. Por ejemplo: ${EJEMPLOS_DE_FORMAS[lengua]}`}
        boton="Buscar"
        lengua={lengua}
        maximo={80}
        valor={forma}
        quizas={datos?.quizas ?? []}
        alCambiar={escribir}
        ocupado={ocupado}
        alEnviar={buscar}
      />
      <Fallo porque={fallo} />
      {datos && <Encontrado {...datos} alVerSuTabla={alVerSuTabla} />}
    </div>
  );
}

type PropsDeEncontrado = RespuestaDeBuscar & Pick<Props, "alVerSuTabla">;

function Encontrado({ lecturas, personas, completa, sinConjugar, mensaje, alVerSuTabla }: PropsDeEncontrado) {
  const titulo = fraseDeLecturas(lecturas);
  return (
    <Losa titulo={titulo}>
      <div className="columna-16">
        {titulo !== null && (
          <p role="status" className="solo-lector">
            {titulo}
          </p>
        )}
        {mensaje !== null && (
          <p role="status" className={completa ? undefined : estilos.aviso}>
            {mensaje}
          </p>
        )}
        {lecturas.length > 0 && (
          <ul className={`columna-8 ${estilos.lecturas}`}>
            {lecturas.map((lectura, i) => {
              const { lengua, infinitivo, tiempo, nombreDelTiempo, persona, fiabilidad } = lectura;
              const { rotulo, tono, explicacion } = FIABILIDADES[fiabilidad];
              return (
                <li key={`${infinitivo}:${tiempo}:${persona}:${lectura.variante}`}>
                  <p>
                    <strong lang={lengua}>{infinitivo}</strong>{" "}
                    <span>
                      {nombreDelTiempo}
                      {rotuloDeVariante(lectura)}
                      {personas[i] && `, ${personas[i]}`}
                    </span>
                  </p>
                  <div className="fila">
                    <span title={explicacion}>
                      <Insignia tono={tono}>{rotulo}</Insignia>
                    </span>
                    <Boton
                      tamano="sm"
                      aria-label={`Ver su tabla: ${infinitivo}`}
                      onClick={() => alVerSuTabla(infinitivo)}
                    >
                      Ver su tabla
                    </Boton>
                  </div>
                </li>
              );
            })}
          </ul>
        )}
        {!completa && lecturas.length > 0 && mensaje === null && (
          <p className={estilos.nota}>La lista puede no estar completa: el motor no conoce todos los verbos.</p>
        )}
        {sinConjugar.length > 0 && (
          <p>
            Existe y no se conjuga aquí, a propósito: {entreComillas(sinConjugar, ", ")}. En el conjugador se ve por
            qué.
          </p>
        )}
      </div>
    </Losa>
  );
}
