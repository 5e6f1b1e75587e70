import type { ResumenDeRepaso } from "../../../bridge/contrato/repaso.ts";
import { rangoDelTopeDiario } from "../../../comun/memoria.ts";
import { AlmacenDelCurso } from "../../almacenes/index.ts";
import { Boton, Cifra, Cifras, Losa } from "../../kit/index.ts";
import { TopeDeTarjetas } from "../../piezas/index.ts";
import type { RepasoEnMarcha } from "../repasoEnMarcha.ts";
import estilos from "./LoQueToca.module.css";
import {
  decirCuantasHay,
  decirCuantasSalen,
  decirLasDelExamen,
  decirLoDeManana,
  hoyNoSaleNada,
} from "../textosDeHoy.ts";

interface Props {
  readonly repaso: RepasoEnMarcha;
  readonly resumen: ResumenDeRepaso;
  readonly recargar: () => void;
  readonly hayCurso: boolean;
}

/** Lo de hoy en cifras, y el botón de ponerse. */
export function LoQueToca({ repaso, resumen, recargar, hayCurso }: Props) {
  // A quien no tiene ninguno, nadie le ha dicho que le falte.
  const hayCursoQueElegir = AlmacenDelCurso(
    ({ estudios }) => !hayCurso && estudios.some(({ cerrado_en }) => cerrado_en === null),
  );
  const lasDelExamen = decirLasDelExamen(resumen);
  const contenido = (
    <div className={`columna-20 ${estilos.contenido}`}>
      {hayCursoQueElegir && (
        <p>
          No tienes ningún curso abierto, así que hoy sólo sale lo que no es de ningún curso: tus palabras de inglés y,
          si los tienes encendidos, tus tiempos verbales, la prueba de acceso y tus oposiciones. Siguen viniendo
          contigo. Las de tus asignaturas vuelven en cuanto elijas un curso arriba, en «Curso activo».
        </p>
      )}
      <LasQueSalen resumen={resumen} />
      {lasDelExamen && <p>{lasDelExamen}</p>}
      <LasCifras resumen={resumen} hayCurso={hayCurso} />
      <p className="nota">{decirCuantasHay(resumen, hayCurso)}</p>
      {hayCurso && (
        <div className={estilos.tope}>
          <TopeDeTarjetas etiqueta="Tope diario" tope={resumen.tope} alGuardar={recargar}>
            Cuántas tarjetas salen como mucho en un día, entre {rangoDelTopeDiario.minimo} y {rangoDelTopeDiario.maximo}
            . Primero las que vencen; las nuevas ocupan el hueco que quede, hasta una cuarta parte del tope. Las
            palabras de inglés tienen su propio tope, en Ajustes.
          </TopeDeTarjetas>
        </div>
      )}
    </div>
  );
  if (hoyNoSaleNada(resumen)) {
    const { manana } = resumen;
    const loDeManana = manana > 0 ? decirLoDeManana(manana) : "Mañana tampoco toca nada.";
    return (
      // Si el tope o un examen han dejado algo fuera, sale también eso, y ya se dice debajo.
      <Losa titulo="Por hoy ya está" pie={(decirCuantasSalen(resumen) ?? lasDelExamen) === null && loDeManana}>
        {contenido}
      </Losa>
    );
  }
  return (
    <Losa
      titulo="Lo que toca hoy"
      ayudaDe="repaso-sesion"
      accion={
        <>
          <Boton
            icono="cronometro"
            aria-label="Cinco minutos: empieza el repaso y se para solo a los cinco minutos"
            onClick={() => void repaso.empezarElCorto()}
          >
            Cinco minutos
          </Boton>
          <Boton variante="primario" icono="repaso" onClick={() => void repaso.empezarElDeHoy()}>
            Empezar
          </Boton>
        </>
      }
    >
      {contenido}
    </Losa>
  );
}

/** Después de unas semanas fuera, lo primero que se lee es lo que sale hoy, no todo lo que espera. */
function LasQueSalen({ resumen }: Pick<Props, "resumen">) {
  const cuantas = decirCuantasSalen(resumen);
  return cuantas && <p className={estilos.salen}>{cuantas}</p>;
}

function LasCifras({ resumen, hayCurso }: Pick<Props, "resumen" | "hayCurso">) {
  const { vencen, nuevas, tarjetasHoy, vocabulario, verbos, materias, oposiciones } = resumen;
  return (
    <Cifras>
      {hayCurso && <Cifra rotulo="Vencen" valor={vencen} pie="se están olvidando" />}
      {hayCurso && <Cifra rotulo="Nuevas" valor={nuevas} pie="sin ver todavía" />}
      <Cifra rotulo="Hechas hoy" valor={tarjetasHoy} />
      {vocabulario.saldran > 0 && <Cifra rotulo="Inglés" valor={vocabulario.saldran} pie="tarjetas de tus palabras" />}
      {verbos.saldran > 0 && <Cifra rotulo="Verbos" valor={verbos.saldran} pie="tiempos verbales, mezclados" />}
      {materias.saldran > 0 && (
        <Cifra rotulo="Prueba de acceso" valor={materias.saldran} pie="de tus materias, mezcladas" />
      )}
      {oposiciones.saldran > 0 && (
        <Cifra rotulo="Oposiciones" valor={oposiciones.saldran} pie="de lo que preparas, mezcladas" />
      )}
    </Cifras>
  );
}
