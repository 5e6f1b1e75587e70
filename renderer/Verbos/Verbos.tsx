import { useEffect, useRef } from "react";
import type { LenguaDeVerbos } from "../../comun/verbos/lenguas.ts";
import { AlmacenDeVerbos, lenguasActivas } from "../almacenes/index.ts";
import { Esqueleto, Pestanas } from "../kit/index.ts";
import { NadaEncendido, recogerElFoco } from "../piezas/index.ts";
import { BuscarForma } from "./BuscarForma.tsx";
import { HuecosDesdeApuntes } from "./ConLaInteligencia/HuecosDesdeApuntes.tsx";
import { RevisarTiempos } from "./ConLaInteligencia/RevisarTiempos.tsx";
import { Conjugar } from "./Conjugar.tsx";
import { ElegirLengua } from "./ElegirLengua.tsx";
import { LadoALado } from "./LadoALado.tsx";
import { PESTANAS_DE_VERBOS } from "./pestanas.ts";
import { Practicar } from "./Practicar.tsx";
import { Teoria } from "./Teoria.tsx";
import { AL_ABRIR, usarVista, type Vista } from "./usarVista.ts";

/** Los tiempos verbales, de una lengua en una lengua. */
export function Verbos() {
  const estado = AlmacenDeVerbos((verbos) => verbos.estado);
  const activas = lenguasActivas(estado);
  const [vista, ver] = usarVista(activas);
  const panel = useRef<HTMLDivElement>(null);
  // A la teoría se va desde el final de una tabla muy larga: se empieza a leer por arriba, y se sigue desde ahí.
  useEffect(() => {
    document.getElementById("contenido")?.scrollTo(0, 0);
    recogerElFoco(panel.current);
  }, [vista.pestana]);

  if (!estado) return <Esqueleto alto="50vh" rotulo="Abriendo los tiempos verbales…" />;
  const lengua = activas.find((una) => una === vista.lengua) ?? activas[0];
  if (!lengua) return <SinLenguas />;
  const { pestana } = vista;
  return (
    <div className="columna-20">
      <ElegirLengua
        lenguas={estado.lenguas}
        actual={lengua}
        // Un verbo de una lengua no es de la otra.
        alElegir={(elegida) => ver({ ...AL_ABRIR, pestana, lengua: elegida })}
      />
      <Pestanas
        pestanas={PESTANAS_DE_VERBOS}
        actual={pestana}
        alCambiar={(clave) => ver({ ...vista, pestana: clave })}
        etiqueta="Tiempos verbales"
      />
      <div
        ref={panel}
        key={pestana === "lado" ? pestana : `${pestana}:${lengua}`}
        tabIndex={-1}
        data-foco-tecnico
        role="tabpanel"
        id={`panel-${pestana}`}
        aria-labelledby={`pest-${pestana}`}
      >
        <Panel vista={vista} ver={ver} lengua={lengua} activas={activas} />
      </div>
    </div>
  );
}

interface Props {
  readonly vista: Vista;
  readonly ver: (vista: Vista) => void;
  readonly lengua: LenguaDeVerbos;
  readonly activas: readonly LenguaDeVerbos[];
}

function Panel({ vista, ver, lengua, activas }: Props) {
  switch (vista.pestana) {
    case "conjugar":
      return (
        <Conjugar
          lengua={lengua}
          pedido={vista.verbo}
          // El verbo se guarda para que, al volver, la tabla siga ahí.
          alTeoria={(tiempo, verbo) => ver({ ...vista, pestana: "teoria", verbo, tiempo })}
        />
      );
    case "buscar":
      return (
        <BuscarForma
          lengua={lengua}
          alVerSuTabla={(verbo) => ver({ ...vista, pestana: "conjugar", verbo: { verbo } })}
        />
      );
    case "lado":
      return <LadoALado lenguas={activas} />;
    case "teoria":
      return <Teoria lengua={lengua} inicial={vista.tiempo} />;
    case "practicar":
      return <Practicar lengua={lengua} />;
    case "ia":
      return (
        <div className="columna-20">
          <RevisarTiempos lengua={lengua} />
          <HuecosDesdeApuntes lengua={lengua} />
        </div>
      );
    default:
      return vista.pestana satisfies never;
  }
}

const SinLenguas = () => (
  <NadaEncendido
    seccion="verbos"
    titulo="No hay ninguna lengua encendida"
    texto="Los tiempos verbales trabajan con las lenguas que enciendas: castellano, catalán o inglés. Se eligen en Ajustes → Estudio, y allí mismo se ata cada una a una asignatura de tu curso."
    ancla="ajuste-verbos"
  />
);
