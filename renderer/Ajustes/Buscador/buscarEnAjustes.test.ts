import { expect, test } from "vitest";
import { entradaDeAyuda } from "../../../comun/ayuda/catalogo.ts";
import { buscarEnAjustes } from "./buscarEnAjustes.ts";
import { indiceDeAjustes } from "./indice.ts";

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
    ["no me deja entrar", "pin-aplicacion"],
    ["cerrar sesión", "pin-aplicacion"],
    ["que hable", "voz-hablar"],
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
    ["otro estilo", "ambientes"],
    ["cambiar mi nombre", "perfil-nombre"],
    ["foto de perfil", "perfil-foto"],
    ["sombras", "aspecto-relieve"],
    ["tamaño del texto", "letra"],
    ["reloj", "portada"],
    ["teclas", "atajos"],
    ["cómo funciona", "guia"],
    ["inglés", "ingles-cuanto"],
    ["mi nivel de inglés", "ingles-nivel"],
    ["palabras al día", "ingles-vocabulario"],
    ["traductor", "ingles-traducir"],
    ["conjugar verbos", "verbos"],
    ["mayores de 25", "prueba-de-acceso"],
    ["preparo una oposición", "oposiciones"],
    ["demo", "curso-de-ejemplo"],
    ["¿la IA lee mi diario?", "diario-no-hace"],
    ["¿Es seguro?", "que-sale-a-internet"],
    ["copia de seguridad", "copias"],
    ["cambiar de ordenador", "copias"],
    ["exportar", "llevarte"],
    ["empezar de cero", "borrar-todo"],
    ["mandar cosas desde el móvil", "telegram"],
    ["sincronizar el calendario", "google"],
    ["sin conexión", "modos-rapidos"],
    ["preguntas malas", "calidad"],
    ["¿Qué versión tengo?", "actualizaciones"],
    ["se ha colgado", "cola"],
    ["errores", "registros"],
    ["el buscador no encuentra nada", "indice-busqueda"],
    ["soporte", "quien-lo-ha-hecho"],
    ["¿Qué no se puede hacer todavía?", "lo-que-falta"],
    ["se me ha roto el portátil", "copias"],
    ["yo no he pedido esto", "automatico"],
  ] as const;
  for (const [consulta, esperado] of casos) expect(buscar(consulta)[0], consulta).toBe(esperado);
  expect(buscar("letra grande")).toEqual(["letra"]);
  expect([buscar("l"), buscar("a b"), buscar("xilófono")]).toEqual([[], [], []]);
});

test("lo que ya se escribe en la guía no se apunta otra vez aquí", () => {
  const repetidas = indiceDeAjustes.flatMap(({ guia, palabras = [] }) => {
    const claves = guia ? entradaDeAyuda(guia)!.claves : [];
    return palabras.filter((palabra) => claves.includes(palabra));
  });
  expect(repetidas).toEqual([]);
});

test("la música sólo se ofrece donde se puede manejar", () => {
  expect([buscar("música"), buscar("música", ["siempre", "musica"])]).toEqual([[], ["que-suena"]]);
});
