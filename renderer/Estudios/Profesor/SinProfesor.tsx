import type { Profesor } from "../../../bridge/contrato/profesores.ts";
import { pedirConAviso } from "../../almacenes/index.ts";
import { Boton, Vacio } from "../../kit/index.ts";
import { CampoParaAnadir } from "../../piezas/index.ts";
import { orvela } from "../../puente.ts";
import { borradorDeLaFicha } from "../borradores.ts";
import estilos from "./CuadernoDelProfesor.module.css";

interface Props {
  readonly asignatura: number;
  readonly profesores: readonly Profesor[];
  readonly alAsignar: (profesor: number) => Promise<void>;
  readonly soloLectura: boolean;
}

export function SinProfesor({ asignatura, profesores, alAsignar, soloLectura }: Props) {
  const crear = async (nombre: string) => {
    const profesor = await pedirConAviso(() => orvela.profesores.crear({ nombre }));
    if (profesor === undefined) return false;
    await alAsignar(profesor);
    return true;
  };
  return (
    <Vacio
      icono="persona"
      titulo="Sin profesor asignado"
      texto="Quién da la asignatura no es un dato de adorno: cómo corrige y qué avisa en clase cambia lo que hay que estudiar. Asignarlo deja a mano, en un solo sitio, lo que ha ido avisando."
      accion={
        !soloLectura && (
          <div className={estilos.asignar}>
            <CampoParaAnadir
              borrador={borradorDeLaFicha(asignatura, "profesor")}
              etiqueta="Crear una ficha"
              etiquetaALaVista
              placeholder="Nombre y apellidos"
              boton="Crear"
              principal
              alAnadir={crear}
            />
            {profesores.length > 0 && (
              <>
                <p>O usar una ficha que ya existe:</p>
                <div className="fila">
                  {profesores.map(({ id, nombre }) => (
                    <Boton key={id} tamano="sm" icono="persona" onClick={() => void alAsignar(id)}>
                      {nombre}
                    </Boton>
                  ))}
                </div>
              </>
            )}
          </div>
        )
      }
    />
  );
}
