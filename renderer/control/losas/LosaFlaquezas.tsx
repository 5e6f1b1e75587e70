import type { EstadisticaDeTema } from "../../../bridge/contrato/progreso.ts";
import { describirTendencia, desdeCuandoHayTendencia, flechasDeTendencia } from "../../piezas/frasesDeDominio.ts";
import { nombrarTemas } from "../../piezas/nombrarTemas.ts";
import { temasMasFlojos } from "../../../comun/examen/resumenes.ts";
import { formatearPorcentaje } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDelCurso, irAAsignatura } from "../../almacenes/index.ts";
import { BarraDeProgreso, EstadoDeCarga, Losa, usarCarga } from "../../kit/index.ts";
import { IrASeccion } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import estilos from "./losas.module.css";

const traerRadar = () => orvela.examenes.radar(null);

/** Los temas que peor van en los exámenes corregidos. */
export function LosaFlaquezas() {
  const carga = usarCarga(traerRadar);
  return (
    <Losa
      nivel={3}
      titulo="Dónde fallas más"
      ayuda="Los cinco temas con menos aciertos en los exámenes corregidos de este curso, y si van a mejor o a peor. Sólo salen los que tienen respuestas suficientes para decir algo. Al pulsar uno se abre su asignatura en «Temario»."
      accion={<IrASeccion cual="examinacion">Examinación</IrASeccion>}
    >
      <EstadoDeCarga carga={carga}>{(radar) => <LosMasFlojos radar={radar} />}</EstadoDeCarga>
    </Losa>
  );
}

function LosMasFlojos({ radar }: { readonly radar: readonly EstadisticaDeTema[] }) {
  const asignaturas = AlmacenDelCurso((curso) => curso.asignaturas);
  const flojos = temasMasFlojos(radar);
  const nombrar = nombrarTemas(flojos, asignaturas);
  if (flojos.length === 0) {
    return (
      <p className={estilos.nota}>
        {radar.length === 0
          ? "Todavía no hay exámenes corregidos con los que medirlo."
          : "Ningún tema tiene todavía respuestas suficientes para saber si se domina."}
      </p>
    );
  }
  const sinTendencia = desdeCuandoHayTendencia(flojos);
  return (
    <div className="columna-16">
      <ul className="columna-16">
        {flojos.map((tema) => (
          <li key={tema.tema_id}>
            <TemaFlojo tema={tema} nombre={nombrar(tema)} />
          </li>
        ))}
      </ul>
      {sinTendencia && <p className={estilos.nota}>{sinTendencia}</p>}
    </div>
  );
}

interface PropsDeTema {
  readonly tema: EstadisticaDeTema;
  readonly nombre: string;
}

function TemaFlojo({ tema, nombre }: PropsDeTema) {
  const { aciertos, total, dominio, tendencia, asignatura_id } = tema;
  const comoVa = (
    <>
      <BarraDeProgreso
        etiqueta={nombre}
        valor={aciertos}
        total={total}
        cifra={`${formatearPorcentaje(dominio!)} · ${contar(total, "respuesta", "respuestas")}`}
      />
      {tendencia && (
        <span className={estilos.nota}>
          <span aria-hidden="true">{flechasDeTendencia[tendencia]} </span>
          {describirTendencia(tema)}
        </span>
      )}
    </>
  );
  if (asignatura_id === null) {
    return (
      <div className="columna-4">
        {comoVa}
        <span className={estilos.nota}>
          Este tema se borró del temario, así que no hay a dónde ir; sus respuestas se quedan.
        </span>
      </div>
    );
  }
  return (
    <button type="button" className={estilos.tema} onClick={() => irAAsignatura(asignatura_id, "temario")}>
      {comoVa}
      <span className="solo-lector"> Abrir su asignatura en Temario.</span>
    </button>
  );
}
