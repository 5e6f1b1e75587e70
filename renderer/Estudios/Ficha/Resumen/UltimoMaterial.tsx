import type { SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import { estadosDeFuente, tiposDeFuente } from "../../../../comun/material/materiales.ts";
import { formatearMarcaDeTiempo } from "../../../../comun/tiempo/fechas.ts";
import { AlmacenDeBiblioteca, AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, Esqueleto, Losa } from "../../../kit/index.ts";
import { juntarConPuntos } from "../../vocabulario.ts";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

type Material = NonNullable<SituacionDeAsignatura["ultimoMaterial"]>;

export const UltimoMaterial = ({ resumen, fallo, soloLectura, alPestana }: PropsDelResumen) => (
  <Losa titulo="Lo último que entró" nivel={3} className={estilos.losa}>
    {!resumen ? (
      fallo === null && <Esqueleto alto={72} rotulo="Buscando el último material" />
    ) : resumen.ultimoMaterial ? (
      <ElMaterial material={resumen.ultimoMaterial} soloLectura={soloLectura} alVerTodo={() => alPestana("material")} />
    ) : (
      <>
        <p>Todavía no hay material en esta asignatura.</p>
        <Boton
          variante="fantasma"
          tamano="sm"
          icono="biblioteca"
          aRas="principio"
          onClick={() => alPestana("material")}
        >
          Material
        </Boton>
      </>
    )}
  </Losa>
);

interface Props {
  readonly material: Material;
  readonly soloLectura: boolean;
  readonly alVerTodo: () => void;
}

function ElMaterial({ material, soloLectura, alVerTodo }: Props) {
  const abrir = () => {
    AlmacenDeNavegacion.getState().ir("biblioteca");
    AlmacenDeBiblioteca.getState().abrir(material.id);
  };
  return (
    <>
      <div>
        <p className={estilos.titulo}>{material.titulo}</p>
        <p className="nota">{describirMaterial(material)}</p>
      </div>
      <div className="fila">
        {!soloLectura && (
          <Boton icono="biblioteca" onClick={abrir}>
            Abrirlo
          </Boton>
        )}
        <Boton variante="fantasma" onClick={alVerTodo}>
          Todo el material
        </Boton>
      </div>
    </>
  );
}

const describirMaterial = ({ tipo, fecha, estado }: Material) =>
  juntarConPuntos(
    tiposDeFuente.find(({ valor }) => valor === tipo)?.titulo ?? "Otro",
    formatearMarcaDeTiempo(fecha),
    estado !== "lista" && estadosDeFuente.find(({ valor }) => valor === estado)?.titulo,
  );
