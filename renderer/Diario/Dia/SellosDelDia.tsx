import { MAXIMO_DE_SELLOS, type Sello, SELLOS } from "../../../comun/aspecto/cuaderno.ts";
import { unir } from "../../kit/index.ts";
import { orvela } from "../../puente.ts";
import { Plegable } from "../../piezas/index.ts";
import { usarEleccion } from "../usarEleccion.ts";
import estilos from "./Dia.module.css";
import { IconoDeSello } from "./IconoDeSello.tsx";

interface Props {
  readonly fecha: string;
  readonly puestos: readonly Sello[];
  readonly alCambiar: (sellos: readonly Sello[]) => void;
}

/** Hasta tres adornos para un día terminado. */
export function SellosDelDia({ fecha, puestos, alCambiar }: Props) {
  const elegir = usarEleccion<readonly Sello[]>(alCambiar);
  const alternar = (sello: Sello) => {
    const estaba = puestos.includes(sello);
    if (!estaba && puestos.length >= MAXIMO_DE_SELLOS) return;
    const sellos = estaba ? puestos.filter((otro) => otro !== sello) : [...puestos, sello];
    void elegir(puestos, sellos, () => orvela.diario.ponerSellos({ fecha, sellos }));
  };
  return (
    <Plegable titulo={<TituloConSellos puestos={puestos} />}>
      <p className={estilos.nota}>
        Un adorno para cuando cierras el día. Hasta {MAXIMO_DE_SELLOS}; no se cuentan en ningún sitio.
      </p>
      <div role="group" aria-label="Sellos" className="fila">
        {SELLOS.map(({ clave, nombre }) => {
          const puesto = puestos.includes(clave);
          return (
            <button
              key={clave}
              type="button"
              title={nombre}
              aria-pressed={puesto}
              aria-disabled={(!puesto && puestos.length >= MAXIMO_DE_SELLOS) || undefined}
              className={unir(estilos.sello, puesto && estilos.puesto)}
              onClick={() => alternar(clave)}
            >
              <IconoDeSello sello={clave} tam={18} />
              {nombre}
            </button>
          );
        })}
      </div>
    </Plegable>
  );
}

const nombreDe = (sello: Sello) => SELLOS.find(({ clave }) => clave === sello)?.nombre;

const TituloConSellos = ({ puestos }: Pick<Props, "puestos">) => (
  <>
    Sellos para este día
    {puestos.length > 0 && (
      <span className={estilos.enElTitulo}>
        {puestos.map((sello) => (
          <IconoDeSello key={sello} sello={sello} tam={16} />
        ))}
        <span className="solo-lector">: {puestos.map(nombreDe).join(", ")}</span>
      </span>
    )}
  </>
);
