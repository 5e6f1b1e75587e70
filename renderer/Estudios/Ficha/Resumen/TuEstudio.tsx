import type { SituacionDeAsignatura } from "../../../../bridge/contrato/asignaturas.ts";
import { formatearMinutos } from "../../../../comun/tiempo/duraciones.ts";
import { diasDeEstaSemana } from "../../../../comun/tiempo/horizontes.ts";
import { AlmacenDeNavegacion } from "../../../almacenes/index.ts";
import { Boton, Esqueleto, Losa } from "../../../kit/index.ts";
import { ListaDeDatos } from "./ListaDeDatos.tsx";
import estilos from "./Resumen.module.css";
import type { PropsDelResumen } from "./propsDelResumen.ts";

const AYUDA = `Las horas salen de las sesiones cerradas de esta asignatura (las que se cerraron solas no cuentan); «esta semana» son hoy y los ${diasDeEstaSemana - 1} días anteriores. Las tarjetas son las que ya has visto y vencen hoy o antes; el repaso tiene un tope diario para todas las asignaturas juntas, así que no tienen por qué salir todas hoy.`;

export const TuEstudio = ({ resumen, fallo, soloLectura }: PropsDelResumen) => (
  <Losa titulo="Tu estudio" nivel={3} ayuda={AYUDA} className={estilos.losa}>
    {resumen ? (
      <ListaDeDatos datos={contarElEstudio(resumen)} />
    ) : (
      fallo === null && <Esqueleto alto={96} rotulo="Sumando lo que has estudiado" />
    )}
    {!soloLectura && resumen?.tarjetas && resumen.tarjetas.vencenHoy > 0 && (
      <Boton icono="repaso" onClick={() => AlmacenDeNavegacion.getState().ir("repaso", "hoy")}>
        Empezar el repaso
      </Boton>
    )}
  </Losa>
);

const contarElEstudio = ({ horas, tarjetas }: SituacionDeAsignatura) => ({
  "Horas estudiadas": horas ? formatearMinutos(horas.minutos) : "Sin sesiones apuntadas",
  "Esta semana": horas ? formatearMinutos(horas.minutosSemana) : "—",
  "Tarjetas para hoy": tarjetas ? `${tarjetas.vencenHoy} de ${tarjetas.vivas}` : "Sin tarjetas",
  ...(tarjetas && tarjetas.nuevas > 0 && { "Sin estrenar": tarjetas.nuevas }),
});
