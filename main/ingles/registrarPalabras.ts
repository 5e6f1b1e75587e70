import { glosario } from "../../bridge/contrato/glosario.ts";
import { ingles, type PeticionDeTraduccion } from "../../bridge/contrato/ingles.ts";
import { vocabulario } from "../../bridge/contrato/vocabulario.ts";
import { ErrorDeUso } from "../../comun/errores.ts";
import { asignaturasDelCurso, cursoActivo, exigirQueNoSeaElEjemplo } from "../cursos/index.ts";
import { dictar, oirYComparar } from "../habla/index.ts";
import { registrarCanal } from "../nucleo/index.ts";
import { completarGlosario, costeDelGlosario } from "./glosario/completarGlosario.ts";
import { glosarioTecnico } from "./glosario/glosarioTecnico.ts";
import { guardarConTarjetas } from "./palabras/tarjetasDePalabra.ts";
import {
  listarVocabulario,
  marcarPalabraFavorita,
  marcarQueSeResiste,
  palabraGuardada,
  quitarPalabra,
} from "./palabras/vocabulario.ts";
import { contextoQueAnade, estimarTraduccion, type LoSubrayado, traducirSeleccion } from "./traductor/traducir.ts";

/** Traducir lo subrayado, y las palabras que se guardan al hacerlo. */
export function registrarPalabras(): void {
  registrarCanal(ingles.traducirEstimar, (_emisor, peticion) => {
    const subrayado = conSuAsignatura(peticion);
    return {
      centimos: estimarTraduccion(subrayado),
      caracteres: subrayado.texto.length + (subrayado.contexto?.length ?? 0),
      conContexto: contextoQueAnade(subrayado) !== null,
    };
  });
  registrarCanal(ingles.traducir, async (_emisor, peticion) => {
    const traduccion = await traducirSeleccion(conSuAsignatura(peticion));
    return { ...traduccion, yaGuardada: palabraGuardada(traduccion.termino_en, traduccion.termino_es) };
  });
  registrarCanal(ingles.dictar, async (_emisor, { audio }) => ({ texto: await dictar(audio, "en") }));
  registrarCanal(ingles.pronunciar, (_emisor, { audio, esperado }) => oirYComparar(audio, esperado));

  registrarCanal(vocabulario.listar, (_emisor, filtro) => listarVocabulario(filtro));
  registrarCanal(
    vocabulario.guardar,
    (_emisor, palabra) => {
      nombreDeSuAsignatura(palabra.asignatura_id);
      return guardarConTarjetas({ ...palabra, estudio_id: cursoActivo() });
    },
    exigirQueNoSeaElEjemplo,
  );
  registrarCanal(vocabulario.favorito, (_emisor, id, si) => exigirQueEstuviera(marcarPalabraFavorita(id, si)));
  registrarCanal(vocabulario.seResiste, (_emisor, id, si) => exigirQueEstuviera(marcarQueSeResiste(id, si)));
  registrarCanal(vocabulario.quitar, (_emisor, id) => exigirQueEstuviera(quitarPalabra(id)));

  registrarCanal(glosario.listar, (_emisor, asignatura) =>
    glosarioTecnico(asignaturaDelGlosario(asignatura), cursoActivo()),
  );
  registrarCanal(glosario.cuantoCuesta, (_emisor, asignatura) => costeDelGlosario(asignaturaDelGlosario(asignatura)));
  registrarCanal(
    glosario.completar,
    (_emisor, asignatura) => completarGlosario(asignaturaDelGlosario(asignatura)),
    exigirQueNoSeaElEjemplo,
  );
}

const NO_HAY_ASIGNATURAS = "No hay ningún curso abierto, así que no hay asignaturas que mirar.";

function asignaturaDelGlosario(asignatura: number | null | undefined): number | null {
  nombreDeSuAsignatura(asignatura, NO_HAY_ASIGNATURAS);
  return asignatura ?? null;
}

function exigirQueEstuviera(estaba: boolean): void {
  if (!estaba) throw new ErrorDeUso("Esa palabra ya no está.");
}

const conSuAsignatura = ({ texto, contexto, asignaturaId }: PeticionDeTraduccion): LoSubrayado => ({
  texto,
  contexto,
  asignatura: nombreDeSuAsignatura(asignaturaId),
});

const NO_PUEDE_IR = "No hay ningún curso abierto, así que esa palabra no puede ir a una asignatura.";

/** Una palabra no tiene por qué ser de ninguna, pero si lo es, tiene que ser del curso abierto. */
function nombreDeSuAsignatura(asignatura: number | null | undefined, sinCurso = NO_PUEDE_IR): string | null {
  if (asignatura == null) return null;
  const curso = cursoActivo();
  if (curso === null) throw new ErrorDeUso(sinCurso);
  const suya = asignaturasDelCurso(curso).find(({ id }) => id === asignatura);
  if (!suya) throw new ErrorDeUso("Esa asignatura no es de este curso.");
  return suya.nombre;
}
