import { beforeAll, beforeEach, expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, ejecutar } from "../datos/index.ts";

const orvela = nucleoDePrueba();
let biologia = 0;
let otra = 0;

beforeAll(async () => {
  const curso = await orvela.estudios.crear({
    nombre: "Bachillerato",
    asignaturas: [{ nombre: "Biología" }, { nombre: "Historia", temario: [{ titulo: "Roma", nivel: 0 }] }],
  });
  [biologia, otra] = (await orvela.asignaturas.listar(curso)).map(({ id }) => id) as [number, number];
});

beforeEach(() =>
  orvela.temas.importar(
    biologia,
    [
      { titulo: "Célula", nivel: 0 },
      { titulo: "Membrana", nivel: 1 },
      { titulo: "Núcleo", nivel: 1 },
      { titulo: "Tejidos", nivel: 0 },
      { titulo: "Piel", nivel: 0 },
    ],
    true,
  ),
);

/** El temario en una línea: «Célula(Membrana,Núcleo) Tejidos Piel». */
async function temario(): Promise<string> {
  const temas = await orvela.temas.listar(biologia);
  const hijos = (id: number) => temas.filter(({ padre_id }) => padre_id === id).map(({ titulo }) => titulo);
  return temas
    .filter(({ padre_id }) => padre_id === null)
    .map(({ id, titulo }) => titulo + (hijos(id).length > 0 ? `(${hijos(id).join()})` : ""))
    .join(" ");
}

const buscar = async (titulo: string) => (await orvela.temas.listar(biologia)).find((tema) => tema.titulo === titulo)!;

test("los temas se mueven, se meten unos en otros y se sacan, y un orden que no cuadra no cambia nada", async () => {
  const antes = await temario();
  const ajeno = (await orvela.temas.listar(otra))[0]!.id;
  const [celula, membrana, tejidos, piel] = await Promise.all(["Célula", "Membrana", "Tejidos", "Piel"].map(buscar));
  const poner = (tema: { id: number }, padre_id: number | null, orden = 0) => ({ id: tema.id, padre_id, orden });

  const rechazos = [
    [[poner(piel!, null), poner(piel!, null, 1)], "Hay temas repetidos en el orden"],
    [[poner(piel!, null), poner({ id: ajeno }, null)], "Ese tema no es de esta asignatura"],
    [[poner(piel!, piel!.id)], "Un tema no puede colgar de sí mismo"],
    [[poner(piel!, ajeno)], "El tema padre no es de esta asignatura"],
    [[poner(piel!, membrana!.id)], "El temario sólo tiene dos niveles"],
    [[poner(celula!, tejidos!.id)], "Ese tema tiene subtemas dentro. Sácalos primero, o mueve el tema entero."],
  ] as const;
  for (const [orden, frase] of rechazos) {
    await expect(orvela.temas.reordenar(biologia, orden)).rejects.toThrow(frase);
    expect(await temario()).toBe(antes);
  }

  const nucleo = await buscar("Núcleo");
  await orvela.temas.reordenar(biologia, [
    poner(piel!, null, 0),
    poner(membrana!, null, 1),
    poner(nucleo, null, 2),
    poner(celula!, tejidos!.id, 0), // sus subtemas salen en este mismo cambio
    poner(tejidos!, null, 3),
  ]);
  expect(await temario()).toBe("Piel Membrana Núcleo Tejidos(Célula)");
});

test("crear, marcar y borrar temas respeta los dos niveles y la numeración", async () => {
  const [celula, membrana] = await Promise.all(["Célula", "Membrana"].map(buscar));
  await orvela.temas.crear(biologia, { titulo: "Vacuola", padre_id: celula!.id, numero: "1.3" });
  await expect(orvela.temas.crear(biologia, { titulo: "x", padre_id: membrana!.id })).rejects.toThrow("dos niveles");
  await expect(orvela.temas.crear(otra, { titulo: "x", padre_id: celula!.id })).rejects.toThrow(
    "no es de esta asignatura",
  );

  await orvela.temas.estadoRama(celula!.id, "dado");
  await orvela.temas.actualizar(membrana!.id, { estado: "dominado", entra_examen: 0 });
  const estados = (await orvela.temas.listar(biologia)).map(({ titulo, estado, entra_examen }) => [
    titulo,
    estado,
    entra_examen,
  ]);
  expect(estados.slice(0, 4)).toEqual([
    ["Célula", "dado", 1],
    ["Membrana", "dominado", 0],
    ["Núcleo", "dado", 1],
    ["Vacuola", "dado", 1],
  ]);
  expect(await orvela.asignaturas.obtener(biologia)).toMatchObject({ n_temas: 6, temas_cubiertos: 4 });

  await orvela.temas.eliminar(celula!.id);
  expect((await orvela.temas.listar(biologia)).map(({ titulo, orden }) => [titulo, orden])).toEqual([
    ["Tejidos", 0],
    ["Piel", 1],
  ]);
  expect(
    consultarTodas(
      "SELECT fila_id FROM papelera WHERE motivo = 'subtema de un tema borrado' AND fila_id = ?",
      membrana!.id,
    ),
  ).toHaveLength(1);
});

test("al reemplazar el temario, lo que colgaba de un tema pasa al que se llama igual", async () => {
  const [celula, tejidos, piel] = await Promise.all(["Célula", "Tejidos", "Piel"].map(buscar));
  const apuntar = (texto: string, tema: number) =>
    orvela.notas.crear({ texto, asignatura_id: biologia, tema_id: tema });
  await apuntar("de la célula", celula!.id);
  await apuntar("de los tejidos", tejidos!.id);
  await apuntar("de la piel", piel!.id);
  const { id: examen } = ejecutar("INSERT INTO examenes (titulo, n_preguntas) VALUES ('Viejo', 1)");
  ejecutar("INSERT INTO respuestas (examen_id, tema_id_snapshot) VALUES (?, ?)", examen, piel!.id);

  const entraron = await orvela.temas.importar(
    biologia,
    [
      { numero: "1", titulo: "Célula animal", nivel: 0 },
      { numero: "2", titulo: "2.- celula", nivel: 0 },
      { titulo: "Tejidos", nivel: 0 },
      { titulo: "Tejidos", nivel: 1 },
    ],
    true,
  );
  expect(entraron).toBe(4);
  const nuevos = await orvela.temas.listar(biologia);
  const enlaces = consultarTodas<{ texto: string; titulo: string | null }>(
    "SELECT n.texto, t.titulo FROM notas_sueltas n LEFT JOIN temas t ON t.id = n.tema_id WHERE n.texto LIKE 'de l%' ORDER BY n.id",
  );
  expect(enlaces).toEqual([
    { texto: "de la célula", titulo: "2.- celula" },
    { texto: "de los tejidos", titulo: null }, // hay dos que se llaman así
    { texto: "de la piel", titulo: null },
  ]);
  // Las respuestas de un examen viejo recuerdan el tema por su número: ningún tema nuevo puede heredarlo.
  expect(Math.min(...nuevos.map(({ id }) => id))).toBeGreaterThan(piel!.id);
});
