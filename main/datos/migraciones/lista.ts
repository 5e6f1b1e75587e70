/*
 * Gathers the schema steps in one ordered array and takes the schema version from its length. Each
 * step comes from its own module as a default export and does nothing by being imported: it has to
 * be in the array as well. Position and version go together, so taking the first N entries gives
 * the schema as it was at version N, which is how the migration tests build their old databases.
 */
import type { Migracion } from "./migracion.ts";
import m001 from "./001_inicial.ts";
import m002 from "./002_curso_activo.ts";
import m003 from "./003_capa_ingles.ts";
import m004 from "./004_historico_intocable.ts";
import m005 from "./005_avisos_y_guardas.ts";
import m006 from "./006_retroactivos.ts";
import m007 from "./007_busqueda_y_material.ts";
import m008 from "./008_procedencia.ts";
import m009 from "./009_indices_de_verdad.ts";
import m010 from "./010_indice_por_rowid.ts";
import m011 from "./011_copias_y_disparadores.ts";
import m012 from "./012_cerebro.ts";
import m013 from "./013_la_cola_espera.ts";
import m014 from "./014_examinacion.ts";
import m015 from "./015_memoria.ts";
import m016 from "./016_calendario.ts";
import m017 from "./017_repaso_de_verdad.ts";
import m018 from "./018_lo_que_la_017_dejo_a_medias.ts";
import m019 from "./019_hechas_hoy.ts";
import m020 from "./020_feynman.ts";
import m021 from "./021_fechas_de_eventos.ts";
import m022 from "./022_el_vocabulario_no_es_del_curso.ts";
import m023 from "./023_feynman_degradado.ts";
import m024 from "./024_el_diario_entero.ts";
import m025 from "./025_modelo_de_examen.ts";
import m026 from "./026_el_rumbo.ts";
import m027 from "./027_el_horario.ts";
import m028 from "./028_la_fecha_que_importa.ts";
import m029 from "./029_sesiones_sin_cerrar.ts";
import m030 from "./030_conflictos_del_calendario.ts";
import m031 from "./031_las_metas.ts";
import m032 from "./032_las_partidas.ts";
import m033 from "./033_la_actividad_de_la_sesion.ts";
import m034 from "./034_quien_lo_escribio.ts";
import m035 from "./035_lo_que_viene_del_diario.ts";
import m036 from "./036_indices_de_las_claves.ts";
import m037 from "./037_lo_que_va_a_caer.ts";
import m038 from "./038_para_revisar.ts";
import m039 from "./039_examenes_de_desarrollo.ts";
import m040 from "./040_la_papelera_por_lotes.ts";
import m041 from "./041_los_numeros_de_la_papelera.ts";
import m042 from "./042_lo_que_espera_a_colgar.ts";
import m043 from "./043_lo_que_se_hace_solo.ts";
import m044 from "./044_los_minutos_de_la_clase.ts";
import m045 from "./045_lo_que_ya_se_intento_solo.ts";
import m046 from "./046_lo_que_va_a_caer_antes_del_examen.ts";
import m047 from "./047_cuando_lo_editaste.ts";
import m048 from "./048_el_nivel_se_mide.ts";
import m049 from "./049_la_pregunta_que_arreglaste.ts";
import m050 from "./050_buscar_en_el_banco.ts";
import m051 from "./051_orvela_sabe_donde_estas.ts";
import m052 from "./052_el_texto_de_origen.ts";
import m053 from "./053_examinarse_de_verdad.ts";
import m054 from "./054_el_ingles_dentro_del_estudio.ts";
import m055 from "./055_ante_la_duda_ni_suma_ni_resta.ts";
import m056 from "./056_las_respuestas_en_ingles_de_antes.ts";
import m057 from "./057_la_memoria_pasa_de_curso.ts";
import m058 from "./058_el_aviso_con_su_cita.ts";
import m059 from "./059_el_curso_de_ejemplo.ts";
import m060 from "./060_los_sellos_del_diario.ts";
import m061 from "./061_las_conexiones.ts";
import m062 from "./062_el_ingles_como_herramienta.ts";
import m063 from "./063_la_cobertura_del_feynman.ts";
import m064 from "./064_los_temas_completados.ts";
import m065 from "./065_las_fotos_del_diario.ts";
import m066 from "./066_la_columna_no_lleva_un_nombre_propio.ts";
import m067 from "./067_ningun_dato_lleva_un_nombre_propio.ts";
import m068 from "./068_los_verbos_en_el_repaso.ts";
import m069 from "./069_las_materias_de_la_prueba.ts";
import m070 from "./070_las_oposiciones.ts";
import m071 from "./071_las_respuestas_de_la_oposicion.ts";
import m072 from "./072_el_test_de_los_fallos.ts";

/**
 * Later steps lean on earlier ones, so the order cannot change: 071 references the
 * oposicion_intentos that 070 creates, and 072 rebuilds that table and signs the answers that 071
 * added. A new step goes at the end with the next number. One inserted in the middle would shift
 * the entries after it, and slice(0, 70) would no longer end at 070.
 */
export const LISTA_DE_MIGRACIONES: readonly Migracion[] = [
  m001,
  m002,
  m003,
  m004,
  m005,
  m006,
  m007,
  m008,
  m009,
  m010,
  m011,
  m012,
  m013,
  m014,
  m015,
  m016,
  m017,
  m018,
  m019,
  m020,
  m021,
  m022,
  m023,
  m024,
  m025,
  m026,
  m027,
  m028,
  m029,
  m030,
  m031,
  m032,
  m033,
  m034,
  m035,
  m036,
  m037,
  m038,
  m039,
  m040,
  m041,
  m042,
  m043,
  m044,
  m045,
  m046,
  m047,
  m048,
  m049,
  m050,
  m051,
  m052,
  m053,
  m054,
  m055,
  m056,
  m057,
  m058,
  m059,
  m060,
  m061,
  m062,
  m063,
  m064,
  m065,
  m066,
  m067,
  m068,
  m069,
  m070,
  m071,
  m072,
];

/**
 * With 72 entries this is 72, the same number as the version of the last step. The two agree only
 * while versions start at 1 and go up one by one: a skipped or repeated number would leave this
 * constant different from the last version.
 */
export const VERSION_DEL_ESQUEMA = LISTA_DE_MIGRACIONES.length;
