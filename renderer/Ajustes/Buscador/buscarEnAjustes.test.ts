import { expect, test } from "vitest";
import { buscarEnAjustes } from "./buscarEnAjustes.ts";

const buscar = (...pedido: Parameters<typeof buscarEnAjustes>) => buscarEnAjustes(...pedido).map(({ id }) => id);

test("un ajuste se encuentra con las palabras de quien lo busca", () => {
  const casos = [
    ["modo oscuro", "aspecto-paleta"],
    ["letra grande", "letra"],
    ["Tamaño de letra", "letra"],
    ["no veo bien", "letra"],
    ["me marea", "aspecto-animaciones"],
    ["contraseña", "pin-aplicacion"],
    ["pin", "pin-aplicacion"],
    ["que nadie lea mi diario", "candado-diario"],
    ["he borrado algo", "papelera"],
    ["restaurar una copia", "copias"],
    ["se ha quedado colgado", "cola"],
    ["dónde están mis datos", "diagnostico"],
    ["clave", "proveedor"],
    ["ChatGPT", "proveedor"],
    ["cuánto cuesta", "gasto"],
    ["trabajo de noche", "automatico"],
    ["gastar menos", "modos-rapidos"],
    ["apagar la inteligencia", "tabla-de-modelos"],
    ["quién ve mis apuntes", "que-sale-a-internet"],
    ["quitar las notificaciones", "avisos"],
    ["no llegan las clases de la grabadora", "plaud"],
    ["que se calle", "mensajes"],
    ["demasiadas tarjetas", "repaso"],
    ["me salen muchas tarjetas", "repaso"],
    ["cuánto resta un fallo", "examenes"],
    ["preguntas difíciles", "examenes"],
    ["horas de estudio", "semana"],
    ["borrar el chat", "historial-conversaciones"],
    ["que me lea en voz alta", "voz-hablar"],
    ["la voz va muy rápido", "voz-hablar"],
    ["transcribir una clase", "voz-escuchar"],
    ["restar", "examenes"],
  ] as const;
  for (const [consulta, esperado] of casos) expect(buscar(consulta)[0], consulta).toBe(esperado);
  expect(buscar("letra grande")).toEqual(["letra"]);
  expect([buscar("l"), buscar("a b"), buscar("xilófono")]).toEqual([[], [], []]);
});

test("la música sólo se ofrece donde se puede manejar", () => {
  expect([buscar("música"), buscar("música", ["siempre", "musica"])]).toEqual([[], ["que-suena"]]);
});
