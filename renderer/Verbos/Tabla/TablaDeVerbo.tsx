import type { ReactNode } from "react";
import type { RespuestaDeConjugar, TablaDeConjugacion } from "../../../bridge/contrato/verbos.ts";
import { enMinuscula } from "../../../comun/texto/textos.ts";
import { esSeguro } from "../../../comun/verbos/lenguas.ts";
import { Boton, Insignia, unir } from "../../kit/index.ts";
import { FIABILIDADES } from "./fiabilidad.ts";
import { Formas } from "./Formas.tsx";
import { LeyendaDeMarcas } from "./LeyendaDeMarcas.tsx";
import { OtroNombre } from "./OtroNombre.tsx";
import { PersonasDelTiempo } from "./PersonasDelTiempo.tsx";
import estilos from "./Tabla.module.css";

interface Props {
  readonly tabla: TablaDeConjugacion;
  readonly personas: RespuestaDeConjugar["personas"];
  /** Para imprimirla: sin botones. */
  readonly papel?: boolean;
  readonly alTeoria?: (tiempo: string) => void;
  readonly alRepaso?: (tiempo: string) => void;
  readonly accion?: ReactNode;
}

export function TablaDeVerbo({ tabla, personas, papel = false, alTeoria, alRepaso, accion }: Props) {
  const { lengua, infinitivo, fiabilidad, modelo, avisos, noPersonales, modos } = tabla;
  const { rotulo, tono, explicacion } = FIABILIDADES[fiabilidad];
  const segura = esSeguro(tabla);
  // De un derivado, su modelo ya lo dice todo: que lo es, de cuál y cómo se conjuga ése.
  const diceSuModelo =
    modelo.comoEl.trim().toLowerCase() === infinitivo.trim().toLowerCase() ||
    modelo.descripcion.startsWith("Se conjuga como");
  return (
    <article className={unir(estilos.tabla, papel && estilos.enPapel)}>
      <header className={estilos.cabecera}>
        <h2 lang={lengua} className={estilos.infinitivo}>
          {infinitivo}
        </h2>
        <Insignia tono={tono}>{rotulo}</Insignia>
        {accion && <div className={estilos.accion}>{accion}</div>}
      </header>
      <div className={estilos.nota}>
        <p>
          {!diceSuModelo && `Se conjuga como «${modelo.comoEl}». `}
          {modelo.descripcion} {fiabilidad === "tablas" && explicacion}
        </p>
        {/* De uno que sale por la regla, los avisos ya dicen que no está en las tablas y qué puede fallar. */}
        {avisos.length > 0 && (
          <p role={segura ? undefined : "note"} className={segura ? undefined : estilos.dudosa}>
            {avisos.join(" ")}
          </p>
        )}
      </div>
      <LeyendaDeMarcas lengua={lengua} />
      <section className={estilos.modo}>
        <h3>Formas no personales</h3>
        <dl lang={lengua} className={estilos.noPersonales}>
          {noPersonales.map(({ id, nombre, celda }) => (
            <div key={id}>
              <dt>{nombre}</dt>
              <dd>
                <Formas {...celda} />
              </dd>
            </div>
          ))}
        </dl>
      </section>
      {modos.map(({ id: modo, nombre: nombreDelModo, tiempos }) => (
        <section key={modo} aria-label={nombreDelModo} className={estilos.modo}>
          <h3>{nombreDelModo}</h3>
          <div className={estilos.tiempos}>
            {tiempos.map(({ id, nombre, otroNombre, casillas }) => (
              <section key={id} className={estilos.tiempo}>
                <h4 lang={lengua}>{nombre}</h4>
                <OtroNombre lengua={lengua} nombre={otroNombre} />
                <PersonasDelTiempo lengua={lengua} casillas={casillas} personas={personas[id] ?? tabla.personas} />
                {!papel && (
                  <div className={estilos.botones}>
                    {alTeoria && (
                      <Boton
                        variante="fantasma"
                        tamano="sm"
                        aRas="principio"
                        aria-label={`La teoría: ${enMinuscula(nombre)}`}
                        onClick={() => alTeoria(id)}
                      >
                        La teoría
                      </Boton>
                    )}
                    {alRepaso && segura && (
                      <Boton
                        variante="fantasma"
                        tamano="sm"
                        icono="repaso"
                        aria-label={`Al repaso: ${enMinuscula(nombre)}`}
                        onClick={() => alRepaso(id)}
                      >
                        Al repaso
                      </Boton>
                    )}
                  </div>
                )}
              </section>
            ))}
          </div>
        </section>
      ))}
    </article>
  );
}
