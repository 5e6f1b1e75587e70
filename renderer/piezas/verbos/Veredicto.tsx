import type { CorreccionDeVerbos } from "../../../bridge/contrato/verbos.ts";
import type { LenguaDeVerbos } from "../../../comun/verbos/lenguas.ts";
import { Insignia, type Tono } from "../../kit/index.ts";
import estilos from "./EjercicioEnCurso.module.css";

const VEREDICTOS_DEL_EJERCICIO: Readonly<
  Record<CorreccionDeVerbos["veredicto"], { readonly rotulo: string; readonly tono: Tono }>
> = {
  bien: { rotulo: "Bien", tono: "accion" },
  mal: { rotulo: "No es esa", tono: "aviso" },
  forma_bien: { rotulo: "La forma verbal, bien", tono: "accion" },
  no_se_corrige: { rotulo: "No se puede corregir", tono: "neutro" },
};

const ADONDE_VA: Readonly<Record<CorreccionDeVerbos["alRepaso"], string>> = {
  nueva: "Va a tu repaso: saldrá con las nuevas, dentro de su tope. ",
  ya_estaba: "Ya estaba en tu repaso: sigue su calendario. ",
  no: "",
};

interface Props {
  readonly correccion: CorreccionDeVerbos;
  readonly lengua: LenguaDeVerbos;
  /** En el repaso, la tarjeta ya lleva su propia cuenta. */
  readonly enPractica: boolean;
}

export function Veredicto({ correccion, lengua, enPractica }: Props) {
  const { veredicto, soluciones, pista, motivo, explicacion, alRepaso, cuentaEn } = correccion;
  const { rotulo, tono } = VEREDICTOS_DEL_EJERCICIO[veredicto];
  const queSeDice = rotularSoluciones(veredicto === "bien", soluciones.length);
  const cuenta = ADONDE_VA[alRepaso] + (cuentaEn === null ? "" : `Cuenta en «${cuentaEn}».`);
  return (
    <div className={estilos.veredicto}>
      <p className={estilos.linea}>
        <Insignia tono={tono}>{rotulo}</Insignia>
        {queSeDice !== null && (
          <span>
            {queSeDice} <strong lang={lengua}>{soluciones.join(" / ")}</strong>
          </span>
        )}
      </p>
      {[pista, motivo, explicacion].map((frase) => frase && <p key={frase}>{frase}</p>)}
      {enPractica && cuenta && <p className="nota">{cuenta}</p>}
    </div>
  );
}

function rotularSoluciones(estaBien: boolean, cuantas: number): string | null {
  if (estaBien) return cuantas > 1 ? "También vale:" : null;
  if (cuantas === 0) return null;
  return cuantas === 1 ? "Lo correcto:" : "Valen:";
}
