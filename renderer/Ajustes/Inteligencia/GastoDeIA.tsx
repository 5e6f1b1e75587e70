/*
 * Draws the tile with the money spent on the AI: this month against its cap, what the cache has
 * reused, the latest months, the split by function and the cap itself. Everything reads one loaded
 * state, with the amounts in cents until dineroEnEuros writes them. The percentages, warnings and
 * columns are worked out by the helpers in gastoEnFrases, and the cap is the one thing that can be
 * changed from here.
 */
import type { GastoDeIa } from "../../../bridge/contrato/ia.ts";
import { nombreDeFuncion } from "../../../comun/inteligencia/funciones.ts";
import { dineroEnEuros } from "../../../comun/texto/numeros.ts";
import { contar } from "../../../comun/texto/textos.ts";
import { AlmacenDeHoy } from "../../almacenes/index.ts";
import { BarraDeProgreso, EstadoDeCarga, Insignia, Losa } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import comunes from "../losas.module.css";
import { NumeroQueSeGuarda } from "../NumeroQueSeGuarda.tsx";
import estilos from "./GastoDeIA.module.css";
import { avisoDelTope, explicarLaCache, parteDelTope, ultimosMeses } from "./gastoEnFrases.ts";
import type { Inteligencia } from "./usarInteligencia.ts";

export function GastoDeIA({ carga, cambiar }: Inteligencia) {
  return (
    <Losa
      ancla="ajuste-gasto"
      titulo="Lo que llevas gastado"
      ayudaDe="gasto"
      pie="El cambio se calcula a 1,08 dólares por euro, fijo: consultar la cotización cada día sería salir a internet sin que tú lo hayas decidido."
    >
      <EstadoDeCarga carga={carga} alto={160}>
        {({ gasto, proveedores: { cual, lista } }) => {
          // If the chosen provider is not in the list this is undefined: the cache box is left out
          // and the rest of the tile is drawn all the same.
          const proveedor = lista.find(({ clave }) => clave === cual);
          return (
            <div className="columna-24">
              <EsteMes gasto={gasto} />
              {proveedor && <Reaprovechado {...explicarLaCache(gasto, proveedor)} />}
              <UltimosMeses meses={gasto.meses} />
              <PorFuncion porFuncion={gasto.porFuncion} />
              <Tope centimos={gasto.topeCentimos} cambiar={cambiar} />
            </div>
          );
        }}
      </EstadoDeCarga>
    </Losa>
  );
}

function EsteMes({ gasto }: { readonly gasto: GastoDeIa }) {
  // A percentage, measured against the bar's total of 100, which also decides the warning. The
  // figure is rounded down, so 99.6 reads as 99 % and the cap is not announced as reached before
  // it is.
  const parte = parteDelTope(gasto);
  const aviso = avisoDelTope(parte);
  return (
    <div className={comunes.grupo}>
      <p className={estilos.mes}>
        <span className={estilos.cifra}>{dineroEnEuros(gasto.mes)}</span> de {dineroEnEuros(gasto.topeCentimos)} este
        mes
      </p>
      <BarraDeProgreso valor={parte} total={100} cifra={`${Math.floor(parte)} % del tope`} />
      {aviso && <p>{aviso}</p>}
    </div>
  );
}

/**
 * The props are whatever explicarLaCache returns, so its result can be spread straight in and a
 * change there is checked here by the compiler.
 */
const Reaprovechado = ({ insignia, tono, frase }: ReturnType<typeof explicarLaCache>) => (
  <div className={comunes.caja}>
    <h3 className={`${comunes.titulo} fila`}>
      Reaprovechado de la caché <Insignia tono={tono}>{insignia}</Insignia>
    </h3>
    <p>{frase}</p>
  </div>
);

function UltimosMeses({ meses }: Pick<GastoDeIa, "meses">) {
  // The day comes from the shared store and not from the clock, so the columns are worked out
  // again when that day changes.
  const dia = AlmacenDeHoy(({ hoy }) => hoy);
  // In each column parte multiplies 4rem, with a minimum of 2px: 0.5 gives 2rem, and 0 still
  // leaves a thin line so that the month does not vanish.
  const columnas = ultimosMeses(meses, dia);
  if (columnas.length === 0) return null;
  return (
    <div className={comunes.grupo}>
      <h3 className={comunes.titulo}>Los últimos meses</h3>
      <ul aria-label="Gasto de los últimos meses" className={estilos.meses}>
        {columnas.map(({ clave, nombre, centimos, parte }) => (
          <li key={clave}>
            <span>{dineroEnEuros(centimos)}</span>
            <span className={estilos.columna} style={{ height: `max(2px, ${parte * 4}rem)` }} />
            <span>{nombre.slice(0, 3)}</span>
          </li>
        ))}
      </ul>
    </div>
  );
}

function PorFuncion({ porFuncion }: Pick<GastoDeIa, "porFuncion">) {
  if (porFuncion.length === 0) return null;
  return (
    <ul className={estilos.funciones}>
      {porFuncion.map(({ funcion, llamadas, centimos }) => (
        <li key={funcion}>
          <span>{nombreDeFuncion(funcion)}</span>
          <span className={estilos.dato}>{contar(llamadas, "llamada", "llamadas")}</span>
          <span className={estilos.dinero}>{dineroEnEuros(centimos)}</span>
        </li>
      ))}
    </ul>
  );
}

interface PropsDelTope extends Pick<Inteligencia, "cambiar"> {
  readonly centimos: number;
}

/**
 * The cap is kept in cents but edited in whole euros. Rounding comes before multiplying, so what
 * is saved is a multiple of 100: typing 12.4 saves 1200.
 */
const Tope = ({ centimos, cambiar }: PropsDelTope) => (
  <NumeroQueSeGuarda
    etiqueta="Tope del mes, en euros"
    ayuda="Al llegar, ORVELA no se para: baja al modelo más barato y lo dice en la pantalla de cada cosa. Desde el 80 %, lo avisa antes de pulsar."
    guardado={String(Math.round(centimos / 100))}
    revisar={revisarElTope}
    guardar={(euros) => cambiar(() => orvela.ia.ponerTope(Math.round(euros) * 100), "Tope guardado.")}
  />
);

/**
 * Gives null when the cap is acceptable and otherwise the sentence to show. A call without a
 * number counts as 0 and gets the one about the minimum.
 */
function revisarElTope(euros = 0): string | null {
  // The minimum looks at the amount as typed, before rounding: 0.9 is refused even though it would
  // round to 1.
  if (euros < 1) return "El tope mínimo es 1 €. Para no gastar nada está «Sólo local», aquí abajo.";
  // The maximum looks at the rounded amount, which is the one saved: 200.4 passes as 200, while
  // 200.5 becomes 201 and is refused.
  return Math.round(euros) > 200 ? "El tope máximo es 200 €." : null; // el núcleo también lo dice, pero en céntimos
}
