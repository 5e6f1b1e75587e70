import type { ResultadoDeBorrarTodo } from "../../../bridge/contrato/datos.ts";
import { fraseDeBorrarTodo } from "../../../comun/borrado.ts";
import { CajaQueSeLee } from "./CajaQueSeLee.tsx";
import estilos from "./BorrarTodo.module.css";
import { FraseParaBorrar } from "./FraseParaBorrar.tsx";

interface Props {
  readonly alBorrar: (frase: string) => Promise<void>;
  readonly alDejarlo: () => void;
}

/** «2026-03-01» se lee «01/03/2026». */
export const decirDia = (dia: string): string => dia.split("-").toReversed().join("/");

export const FraseDeBorrarTodo = (props: Props) => (
  <FraseParaBorrar {...props} frase={fraseDeBorrarTodo} etiqueta="La frase" boton="Borrar todo">
    <p>
      Para borrarlo todo, escribe exactamente: <strong className={estilos.frase}>{fraseDeBorrarTodo}</strong>
    </p>
  </FraseParaBorrar>
);

const DE_GOOGLE = {
  si: "Google ha retirado el permiso de ORVELA en tu cuenta.",
  no: "No se ha podido avisar a Google. El permiso de ORVELA sigue en tu cuenta hasta que lo quites tú, en la seguridad de tu cuenta de Google.",
} as const;

export const YaEstaBorrado = ({ copiaFinal, hasta, noSeHaPodido, googleRevocado }: ResultadoDeBorrarTodo) => (
  <CajaQueSeLee>
    <p>Está borrado. ORVELA se reinicia en unos segundos y empieza de cero.</p>
    <p className={estilos.ruta}>
      La copia final está en {copiaFinal}. ORVELA la borra al abrirse a partir del {decirDia(hasta)}.
    </p>
    {googleRevocado !== null && <p>{googleRevocado ? DE_GOOGLE.si : DE_GOOGLE.no}</p>}
    {noSeHaPodido.length > 0 && (
      <p className={estilos.aviso}>
        Esto no se ha podido borrar, seguramente porque otro programa lo tenía abierto: {noSeHaPodido.join(", ")}.
        Bórralo a mano cuando ORVELA se haya reiniciado.
      </p>
    )}
  </CajaQueSeLee>
);
