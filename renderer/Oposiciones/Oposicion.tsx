import { type ReactNode, useState } from "react";
import type { AlcanceDeTest } from "../../bridge/contrato/oposiciones.ts";
import type { LenguaDeOposicion } from "../../comun/oposiciones/paquete.ts";
import { Esqueleto, FalloAlLeer, Pestanas } from "../kit/index.ts";
import { NoSeHaLeido } from "../piezas/index.ts";
import { Examenes } from "./Examenes/Examenes.tsx";
import estilos from "./Oposiciones.module.css";
import {
  type ClaveDePestana,
  PESTANAS_QUE_SE_QUEDAN,
  pestanasDeOposicion,
  type PropsDePestanaQueSeQueda,
} from "./pestanas.ts";
import { TuOposicion } from "./Portada/TuOposicion.tsx";
import { Simulacro } from "./Simulacro/Simulacro.tsx";
import { Supuestos } from "./Supuestos/Supuestos.tsx";
import { Glosario } from "./Temario/Glosario.tsx";
import { Temario } from "./Temario/Temario.tsx";
import { Test } from "./Test/Test.tsx";
import { usarIndice } from "./usarIndice.ts";

interface Props {
  readonly clave: string;
  readonly nombre: string;
  readonly lengua: LenguaDeOposicion;
  readonly pestana: ClaveDePestana;
  readonly irA: (pestana: ClaveDePestana) => void;
}

/** Una oposición, con sus pestañas. Al cambiar de oposición todo empieza de nuevo. */
export function Oposicion({ clave, nombre, lengua, pestana, irA }: Props) {
  const { indice, fallo, poner, releer } = usarIndice(clave);
  const [tema, abrirTema] = useState<string | null>(null);
  /** El test pedido desde otra pestaña. Cada vez es otro, aunque se pida lo mismo. */
  const [pedido, pedir] = useState<{ readonly alcance: AlcanceDeTest } | null>(null);
  const pestanas = pestanasDeOposicion(indice);
  const actual = pestanas.some((una) => una.clave === pestana) || !indice ? pestana : "portada";
  /** Sólo se dibujan la que se ve y, de las que se quedan puestas, las que ya se han abierto. */
  const [visitadas, ponerVisitadas] = useState<readonly ClaveDePestana[]>([]);
  if (!visitadas.includes(actual)) ponerVisitadas([...visitadas, actual]);
  const puestas = pestanas.filter(
    ({ clave: una }) => una === actual || (PESTANAS_QUE_SE_QUEDAN.includes(una) && visitadas.includes(una)),
  );

  const practicar = (alcance: AlcanceDeTest) => {
    pedir({ alcance });
    irA("test");
  };
  const verTema = (id: string) => {
    abrirTema(id);
    irA("temario");
  };
  const cambiarDePestana = (otra: ClaveDePestana) => {
    pedir(null);
    irA(otra);
  };
  const paneles: Record<ClaveDePestana, (comunes: PropsDePestanaQueSeQueda) => ReactNode> = {
    portada: (comunes) => (
      <TuOposicion {...comunes} alAbrirTema={verTema} alPracticar={practicar} irA={cambiarDePestana} />
    ),
    temario: (comunes) => <Temario {...comunes} tema={tema} alAbrir={abrirTema} alPracticar={practicar} />,
    test: (comunes) => <Test {...comunes} pedido={pedido?.alcance ?? null} alGuardar={poner} />,
    examenes: (comunes) => <Examenes {...comunes} />,
    simulacro: (comunes) => <Simulacro {...comunes} />,
    supuestos: (comunes) => <Supuestos {...comunes} />,
    glosario: (comunes) => <Glosario {...comunes} />,
  };
  return (
    <>
      <Pestanas pestanas={pestanas} actual={actual} alCambiar={cambiarDePestana} etiqueta={nombre} />
      {!indice && fallo === null && <Esqueleto alto={320} radio={20} rotulo="Leyendo tu oposición" />}
      {!indice && fallo !== null && (
        <FalloAlLeer titulo="No se ha podido abrir tu oposición" texto={fallo} alReintentar={() => void releer()} />
      )}
      {indice && fallo !== null && (
        <NoSeHaLeido fallo={`No se ha podido poner al día tu progreso: ${fallo}`} alReintentar={releer} />
      )}
      {indice &&
        puestas.map(({ clave: una }) => (
          <div
            key={una}
            role="tabpanel"
            id={`panel-${una}`}
            aria-labelledby={`pest-${una}`}
            hidden={una !== actual}
            className={`columna-16 ${estilos.panel}`}
          >
            {paneles[una]({ indice, lengua, alCambiar: () => void releer(), aLaVista: una === actual })}
          </div>
        ))}
    </>
  );
}
