import { useState } from "react";
import type { ParteTraducida, PlanDelDocumento } from "../../../../bridge/contrato/ingles.ts";
import { Boton } from "../../../kit/index.ts";
import { VistaDeLectura } from "../../../piezas/lectura/index.ts";
import estilos from "./AlLado.module.css";
import { enEuros } from "./frasesAlLado.ts";
import type { Lado } from "./lados.ts";

interface Props {
  readonly parte: PlanDelDocumento["partes"][number];
  readonly deCuantas: number;
  readonly traducida: ParteTraducida | null;
  readonly traduciendo: boolean;
  /** El que se ve cuando no caben los dos. */
  readonly lado: Lado;
  readonly alTraducir: () => void;
}

export function ParteDelDocumento({ parte, deCuantas, traducida, traduciendo, lado, alTraducir }: Props) {
  const { n, desde, hasta, centimos } = parte;
  const parrafos = hasta - desde;
  return (
    <section aria-label={`Parte ${n + 1}`} className={estilos.parte}>
      {deCuantas > 1 && (
        <h4 className={estilos.titulo}>
          Parte {n + 1} de {deCuantas}
        </h4>
      )}
      {traducida?.aviso && <p className={estilos.aviso}>{traducida.aviso}</p>}
      {traducida?.parejas.map((pareja) => (
        <Pareja key={`${pareja.n} ${lado}`} pareja={pareja} lado={lado} />
      ))}
      <div className={estilos.resumen}>
        <p className={estilos.nota}>
          {traducida
            ? `${enEuros(traducida.costeCentimos)} esta parte.`
            : parrafos === 1
              ? "Un párrafo sin traducir."
              : `${parrafos} párrafos sin traducir.`}
        </p>
        {(!traducida || traducida.aviso !== null) && (
          <Boton tamano="sm" cargando={traduciendo} onClick={alTraducir}>
            {traducida ? "Traducirla otra vez" : "Traducirla"} · {enEuros(centimos)}
          </Boton>
        )}
      </div>
    </section>
  );
}

interface PropsDePareja {
  readonly pareja: ParteTraducida["parejas"][number];
  readonly lado: Lado;
}

/** Un párrafo y, enfrente, su traducción. Si no caben los dos, se puede dar la vuelta sólo a él. */
function Pareja({ pareja: { en, es }, lado }: PropsDePareja) {
  const [vuelto, ponerVuelto] = useState(false);
  const enIngles = (lado === "ingles") !== vuelto;
  return (
    <div className={estilos.pareja} data-lado={enIngles ? "ingles" : "espanol"}>
      <div lang="en" className={estilos.ingles}>
        <VistaDeLectura texto={en} desde={5} />
      </div>
      <div className={estilos.espanol}>
        {es === null ? (
          <p className={estilos.nota}>Este párrafo ha vuelto sin traducir.</p>
        ) : (
          <VistaDeLectura texto={es} desde={5} />
        )}
      </div>
      <div className={estilos.vuelta}>
        <Boton variante="fantasma" tamano="sm" aRas="principio" onClick={() => ponerVuelto(!vuelto)}>
          Ver este párrafo en {enIngles ? "español" : "inglés"}
        </Boton>
      </div>
    </div>
  );
}
