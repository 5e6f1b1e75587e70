import type { ReactNode } from "react";
import type { AlRepasoOSinMas } from "../../../bridge/contrato/modulos.ts";
import type { ResultadoDeJuego } from "../../../comun/juegos/claves.ts";
import { Insignia, type Tono } from "../../kit/index.ts";
import estilos from "./enJuego.module.css";

const TONOS: Readonly<Record<ResultadoDeJuego, Tono>> = { bien: "accion", a_medias: "neutro", mal: "aviso" };
const ROTULOS: Readonly<Record<ResultadoDeJuego, string>> = { bien: "Bien", a_medias: "A medias", mal: "No es así" };
const JUZGADO_POR_TI: Readonly<Record<ResultadoDeJuego, string>> = {
  bien: "Te la sabías",
  a_medias: "A medias",
  mal: "No te la sabías",
};
const ADONDE_VA: Readonly<Record<AlRepasoOSinMas, string>> = {
  nueva: "Va a tu repaso: saldrá con las suyas, dentro de su tope.",
  ya_estaba: "Ya estaba en tu repaso: sigue su calendario.",
  no: "",
};

interface Props {
  readonly correccion: {
    readonly resultado: ResultadoDeJuego;
    /** «tu»: lo ha juzgado el estudiante. */
    readonly corrige: string;
    readonly quien: string;
    readonly pista: string | null;
    readonly fuentes: readonly string[];
    readonly alRepaso: AlRepasoOSinMas;
    readonly cuentaEn: string | null;
  };
  readonly loCorrecto: string | null;
  /** La solución, con lo que tenga cada juego. */
  readonly children?: ReactNode;
}

/** Si estaba bien, qué era y por qué, para leerlo antes de seguir. */
export function PanelDeCorreccion({ correccion, loCorrecto, children }: Props) {
  const { resultado, corrige, quien, pista, fuentes, alRepaso, cuentaEn } = correccion;
  const porTi = corrige === "tu";
  const cuenta = [quien, ADONDE_VA[alRepaso], cuentaEn !== null && `Cuenta en «${cuentaEn}».`];
  return (
    <div role="status" data-correccion className={estilos.correccion}>
      <p className={estilos.veredicto}>
        <Insignia tono={TONOS[resultado]}>{(porTi ? JUZGADO_POR_TI : ROTULOS)[resultado]}</Insignia>
        {loCorrecto !== null && (resultado !== "bien" || porTi) && (
          <span>
            Lo correcto: <strong>{loCorrecto}</strong>
          </span>
        )}
      </p>
      {pista && <p>{pista}</p>}
      {children}
      <p className="nota">
        {fuentes.length > 0 && <>Fuente: {fuentes.join("; ")}. </>}
        {cuenta.filter(Boolean).join(" ")}
      </p>
    </div>
  );
}
