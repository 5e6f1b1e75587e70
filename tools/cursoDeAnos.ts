/**
 * Llena una carpeta de datos con un curso estudiado a diario, para medir con ella o verla en el programa:
 *   npm run node -- tools/cursoDeAnos.ts carpeta 1800
 * Con 1800 días tiene lo que se junta en cinco años: 5.000 materiales, 50.000 tarjetas y respuestas, 400.000 repasos,
 * 20.000 eventos, 30.000 llamadas a la inteligencia y 2.000 conversaciones.
 */
import { ahoraLocalIso, escribirMarcaDeTiempo, hoy, sumarDias } from "../comun/tiempo/fechas.ts";
import { ponerCursoActivo } from "../main/cursos/index.ts";
import { abrirBase, cerrarBase, enTransaccionDeLaBase, insertarFila } from "../main/datos/index.ts";

const DIA_MS = 86_400_000;
const ASIGNATURAS = 6;
const TEMAS_POR_ASIGNATURA = 40;
const OPOSICION = "aux_sumas"; // la de las pruebas
const HORAS_DE_CLASE = [8, 9, 10, 11, 12, 13, 15, 16, 17, 18, 19];
const MATERIAL = "En esta clase se explicó cómo obtiene su energía la célula. ".repeat(330);

interface Curso {
  readonly estudio_id: number;
  readonly asignatura_id: number;
}
interface Sitio extends Curso {
  readonly tema_id: number;
}
const sinTema = ({ estudio_id, asignatura_id }: Sitio): Curso => ({ estudio_id, asignatura_id });

const [carpeta = "", dias = ""] = process.argv.slice(2);
abrirBase(carpeta);
enTransaccionDeLaBase(() => llenarCurso(Number(dias)));
cerrarBase();

function llenarCurso(cuantos: number): void {
  const curso = insertarFila("estudios", { nombre: `Curso de ${cuantos} días` });
  const sitios = llenarTemario(curso);
  const tarjetas: number[] = [];
  for (let hace = cuantos - 1; hace >= 0; hace--) llenarDia(sitios[hace % sitios.length]!, hace, tarjetas);
  for (let en = 1; en <= 60; en++) llenarDiaQueViene(sitios[en % sitios.length]!, en);
  ponerCursoActivo(curso);
}

function llenarTemario(estudio_id: number): readonly Sitio[] {
  const asignaturas = Array.from({ length: ASIGNATURAS }, (_, i) =>
    insertarFila("asignaturas", { estudio_id, nombre: `Asignatura ${i + 1}` }),
  );
  asignaturas.forEach((asignatura_id, i) =>
    insertarFila("horario", { estudio_id, asignatura_id, dia: 1 + (i % 5), desde: "09:00", hasta: "11:00" }),
  );
  return Array.from({ length: ASIGNATURAS * TEMAS_POR_ASIGNATURA }, (_, i) => {
    const asignatura_id = asignaturas[i % ASIGNATURAS]!;
    const orden = Math.floor(i / ASIGNATURAS);
    const tema = { asignatura_id, estudio_id, titulo: `Tema ${orden + 1}`, orden, estado: "dado" };
    return { estudio_id, asignatura_id, tema_id: insertarFila("temas", tema) };
  });
}

function llenarDia(sitio: Sitio, hace: number, tarjetas: number[]): void {
  const momento = new Date(Date.now() - hace * DIA_MS);
  const creado_en = escribirMarcaDeTiempo(momento);
  const curso = sinTema(sitio);
  llenarClases(curso, momento);
  const material = llenarMaterial(sitio, creado_en, hace);
  llenarPracticas({ ...sitio, ...material }, creado_en, tarjetas, hace);
  llenarPalabras(material, creado_en, tarjetas, hace);
  llenarOposicion(creado_en, tarjetas, hace);
  llenarRepasos(tarjetas, momento);
  for (let i = 0; i < 2; i++) {
    const sesion = { tipo: "lectura", inicio: momento.toISOString(), fin: momento.toISOString(), minutos: 40 };
    insertarFila("sesiones_estudio", { ...sitio, ...sesion, creado_en });
    insertarFila("tareas", { ...curso, titulo: "Leer el tema", estado: "hecha", vence_en: hoy(momento), creado_en });
  }
  if (hace < 40) {
    insertarFila("tareas", { ...curso, titulo: "Hacer el trabajo", vence_en: sumarDias(hoy(), hace % 20) });
  }
  insertarFila("notas_sueltas", { ...sitio, texto: "Preguntar por esto", resuelta: Number(hace > 20), creado_en });
  llenarInteligencia(curso, creado_en);
  const texto = "Hoy me ha cundido la tarde. ".repeat(20);
  insertarFila("diario", { fecha: hoy(momento), texto, animo: 1 + (hace % 5), creado_en });
}

function llenarClases(curso: Curso, dia: Date): void {
  for (const hora of HORAS_DE_CLASE) {
    const alas = (horas: number, minutos: number) =>
      ahoraLocalIso(new Date(dia.getFullYear(), dia.getMonth(), dia.getDate(), horas, minutos));
    insertarFila("eventos", { ...curso, titulo: "Clase", tipo: "clase", inicio: alas(hora, 0), fin: alas(hora, 50) });
  }
}

interface Material {
  readonly fuente_id: number;
  readonly apunte_id: number;
}

/** Tres clases con sus apuntes. Devuelve la última, de la que salen las preguntas. */
function llenarMaterial(sitio: Sitio, creado_en: string, hace: number): Material {
  let ultimo: Material | undefined;
  for (let i = 0; i < 3; i++) {
    const fuente_id = insertarFila("fuentes", {
      ...sitio,
      tipo: i === 0 ? "audio" : "pdf",
      origen: "arrastrar",
      titulo: `Clase del día ${hace}, parte ${i + 1}`,
      texto_bruto: MATERIAL,
      metadatos: "{}",
      estado: "lista",
      fecha_material: creado_en.slice(0, 10),
      creado_en,
    });
    const apunte = { tipo: "resumen", titulo: "Resumen", contenido_md: MATERIAL.slice(0, 4000), creado_en };
    ultimo = { fuente_id, apunte_id: insertarFila("apuntes", { ...sitio, fuente_id, ...apunte }) };
  }
  return ultimo!;
}

/** Dos palabras de inglés al día, cada una con su tarjeta. */
function llenarPalabras(material: Material, creado_en: string, tarjetas: number[], hace: number): void {
  for (let i = 0; i < 2; i++) {
    const par = { termino_en: `cell ${hace}-${i}-${material.apunte_id}`, termino_es: `célula ${hace}-${i}` };
    const vocabulario_id = insertarFila("vocabulario", { ...par, ...material, nivel_mcer: "B1", creado_en });
    tarjetas.push(llenarTarjeta({ familia: "vocabulario", vocabulario_id }, creado_en, hace * 2 + i));
  }
}

/** Un examen con sus preguntas nuevas, y una tarjeta para cada una. */
function llenarPracticas(sitio: Sitio & Material, creado_en: string, tarjetas: number[], hace: number): void {
  const curso = sinTema(sitio);
  const modo = hace % 5 ? "practica" : "examen";
  const hecho = { modo, estado: "corregido", terminado_en: creado_en, iniciado_en: creado_en, creado_en };
  const cuentas = { n_preguntas: 28, aciertos: 18, fallos: 8, en_blanco: 2, nota: 5 + (hace % 5) };
  const examen_id = insertarFila("examenes", { ...curso, titulo: "Examen", ...hecho, ...cuentas });
  for (let orden = 0; orden < 28; orden++) {
    const pregunta_id = insertarFila("preguntas", {
      ...sitio,
      enunciado: `¿Qué hace la parte ${orden} de la célula cuando le falta energía?`,
      opciones: '["Gasta menos","Se divide","Crece","Nada"]',
      correcta: "0",
      explicacion: "Gasta menos y espera.",
      cita_origen: "Gasta menos",
      revisada: 1,
      veces_usada: 1,
      creado_en,
    });
    const correcta = orden % 3 ? 1 : 0;
    insertarFila("respuestas", { examen_id, pregunta_id, orden, respuesta: "0", correcta, segundos: 30, creado_en });
    tarjetas.push(llenarTarjeta({ ...curso, tema_id: sitio.tema_id, pregunta_id }, creado_en, hace * 28 + orden));
  }
}

/** Un test de veinte preguntas de la oposición que se prepara; lo fallado queda en el repaso. */
function llenarOposicion(creado_en: string, tarjetas: number[], hace: number): void {
  const cuentas = { aciertos: 15, errores: 5, blancos: 0, nota: 7.5, minutos: 12 };
  const intento = { oposicion: OPOSICION, que: "bloque", referencia: "todo", ...cuentas, creado_en };
  const intento_id = insertarFila("oposicion_intentos", intento);
  for (let i = 1; i <= 20; i++) {
    const tema = `T0${1 + (i % 2)}`;
    insertarFila("oposicion_respuestas", {
      intento_id,
      pregunta: `p:${tema}-${i}`,
      tema,
      como: i % 4 ? "bien" : "mal",
    });
  }
  for (let i = 0; i < 5; i++) {
    const escrita = { anverso: `¿Cuánto es ${hace} más ${i}?`, reverso: String(hace + i), origen: "fallo" };
    const suya = { familia: "oposicion", modo: `${OPOSICION}:pregunta:${hace}-${i}`, ...escrita };
    tarjetas.push(llenarTarjeta(suya, creado_en, hace * 5 + i));
  }
}

/** Vencen repartidas entre anteayer y dentro de un año; de las últimas, alguna está por estrenar. */
function llenarTarjeta(suyo: object, creado_en: string, i: number): number {
  const nueva = i < 60;
  const vence = Date.now() + (((i * 7) % 365) - 2) * DIA_MS;
  return insertarFila("tarjetas", {
    ...suyo,
    creado_en,
    estado: nueva ? "nueva" : "repaso",
    estabilidad: nueva ? null : 1 + (i % 90),
    dificultad: nueva ? null : 1 + (i % 9),
    vence_en: new Date(nueva ? Date.now() - DIA_MS : vence).toISOString(),
    ultimo_repaso: nueva ? null : new Date(Math.min(Date.now(), vence) - (1 + (i % 90)) * DIA_MS).toISOString(),
    repeticiones: nueva ? 0 : 8,
  });
}

function llenarRepasos(tarjetas: readonly number[], momento: Date): void {
  const hoyMismo = hoy(momento);
  for (let i = 0; i < 222; i++) {
    const tarjeta_id = tarjetas[(i * 7919 + momento.getDate()) % tarjetas.length]!;
    const valoracion = i % 8 ? 3 : 1;
    const creado_en = escribirMarcaDeTiempo(momento);
    const repaso = { valoracion, estado_previo: "repaso", segundos: 9, creado_en, dia_local: hoyMismo };
    insertarFila("repasos", { tarjeta_id, estabilidad_previa: 10, intervalo_dias: 20, ...repaso });
  }
}

function llenarInteligencia(curso: Curso, creado_en: string): void {
  for (let i = 0; i < 16; i++) {
    const llamada = { fecha: creado_en.slice(0, 10), funcion: "orvela", modelo: "uno", coste_centimos: 0.3, creado_en };
    insertarFila("gasto_ia", { ...llamada, tokens_entrada: 4000, tokens_salida: 300, tokens_cache_lectura: 2000 });
  }
  const conversacion_id = insertarFila("conversaciones", { ...curso, titulo: "Una duda", creado_en });
  for (let i = 0; i < 8; i++) {
    const mensaje = { rol: i % 2 ? "orvela" : "usuario", contenido: MATERIAL.slice(0, 600), creado_en };
    insertarFila("mensajes", { conversacion_id, ...mensaje });
  }
}

function llenarDiaQueViene(sitio: Sitio, en: number): void {
  const curso = sinTema(sitio);
  const dia = new Date(Date.now() + en * DIA_MS);
  llenarClases(curso, dia);
  if (en > 5 && en % 7) return; // los cinco que caben en el Centro de Control, y luego uno por semana
  const inicio = hoy(dia);
  insertarFila("eventos", { ...curso, titulo: "Examen", tipo: "examen", inicio, todo_el_dia: 1 });
}
