import { expect, test } from "vitest";
import { nucleoDePrueba } from "../../pruebas/nucleoDePrueba.ts";
import { consultarTodas, insertarFila } from "../datos/index.ts";
import { marcarConversacionesDelDiario } from "./conversaciones.ts";
import { pareceRepetido } from "./pareceRepetido.ts";

nucleoDePrueba();

/** Letras siempre distintas: dos trozos nunca se parecen por casualidad. */
const texto = (largo: number, semilla: number) =>
  Array.from({ length: largo }, (_, i) => String.fromCodePoint(0x4e00 + semilla * 1000 + i)).join("");

test("un texto repite un día si lo lleva entero o en trozos largos, y una frase corta sólo si es casi toda", () => {
  const [a, b, c] = [texto(200, 1), texto(200, 2), texto(200, 3)];
  const casos: [lleva: string, dia: string, repite: boolean, sinCortos?: boolean][] = [
    [`Oye: ${a.slice(0, 60)} ¿qué?`, a.slice(0, 60), true],
    [b + a.slice(10, 90), a, true],
    [b + a.slice(10, 89), a, false],
    [b.slice(0, 50) + a.slice(5, 45) + b.slice(50, 90) + a.slice(100, 140), a, true],
    [a.slice(5, 45) + b + a.slice(5, 45), a, false], // el mismo trozo dos veces es uno
    [a.slice(0, 14), a.slice(0, 14), false],
    ["Hoy  HE llorado, mucho", "hoy he llorado mucho", true, false],
    ["Hoy he llorado mucho y luego me ha tocado estudiar", "hoy he llorado mucho", false],
    ["hoy he llorado muchos", "hoy he llorado mucho", false],
    [c, a, false],
  ];
  for (const [lleva, dia, repite, sinCortos = repite] of casos) {
    expect(pareceRepetido(lleva, ["otra cosa que no viene a cuento", dia]), lleva).toBe(repite);
    expect(pareceRepetido(lleva, [dia], false), lleva).toBe(sinCortos);
  }
});

test("las conversaciones antiguas que empiezan por un día mandado pasan a ser del Diario, una sola vez", () => {
  const mandado = "Hoy he discutido con mi madre y no sé cómo arreglarlo";
  insertarFila("diario", { fecha: "2026-01-01", texto: ` ${mandado} `, comentada_en: "2026-01-01 10:00:00" });
  insertarFila("diario", { fecha: "2026-01-02", texto: "Corto", comentada_en: "2026-01-02 10:00:00" });
  const conversar = (...mensajes: [rol: string, contenido: string][]) => {
    const conversacion_id = insertarFila("conversaciones", { titulo: mensajes[0]![1] });
    for (const [rol, contenido] of mensajes) insertarFila("mensajes", { conversacion_id, rol, contenido });
    return conversacion_id;
  };
  const suya = conversar(["usuario", `${mandado}\n\n¿Qué hago?`], ["orvela", "Habla con ella"]);
  conversar(["orvela", mandado]);
  conversar(["usuario", "Corto"]);
  conversar(["usuario", "Hola"], ["usuario", mandado]);
  const marcadas = () => consultarTodas("SELECT id, titulo FROM conversaciones WHERE del_diario = 1");
  marcarConversacionesDelDiario();
  expect(marcadas()).toEqual([{ id: suya, titulo: "Sobre un día del Diario" }]);
  conversar(["usuario", mandado]);
  marcarConversacionesDelDiario();
  expect(marcadas()).toHaveLength(1);
});
