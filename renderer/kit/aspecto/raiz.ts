import type { Paleta } from "../../../comun/aspecto/paletas.ts";
import { acotarRelieve, type Aspecto } from "./valoresDeAspecto.ts";

// El aspecto se aplica en la raíz del documento: la hoja de estilos traduce estos atributos a colores y medidas.

export type Modo = "claro" | "oscuro" | "sistema";
export type Animaciones = "completas" | "reducidas" | "ninguna";
export type Brillo = "claro" | "oscuro";

const raiz = () => document.documentElement;

const elSistemaPrefiereOscuro = () => matchMedia("(prefers-color-scheme: dark)").matches;

export function aplicarTema(paleta: Paleta, modo: Modo): void {
  const oscuro = modo === "oscuro" || (modo === "sistema" && elSistemaPrefiereOscuro());
  const tema = `${paleta}-${oscuro ? "oscuro" : "claro"}`;
  raiz().dataset["tema"] = tema;
  try {
    localStorage.setItem("orvela.tema", tema); // la próxima vez, la página nace ya así
  } catch {
    // Nacerá clara y cambiará al leer los ajustes.
  }
}

export function aplicarRelieve(valor: string | number): void {
  const peso = acotarRelieve(valor);
  raiz().dataset["relieve"] = peso < 0.5 ? "plano" : "normal";
  raiz().style.setProperty("--peso-usuario", String(peso));
}

export function aplicarAnimaciones(valor: Animaciones): void {
  raiz().dataset["animaciones"] = valor;
}

export function aplicarAspecto(aspecto: Aspecto): void {
  raiz().dataset["letra"] = aspecto.aspecto_letra;
  raiz().dataset["densidad"] = aspecto.aspecto_densidad;
  raiz().dataset["lecturaAncho"] = aspecto.aspecto_ancho;
  raiz().dataset["interlineado"] = aspecto.aspecto_interlineado;
}

/** Con la letra de reserva el texto ocupa otras líneas: si la buena llegara con él a la vista, todo cambiaría de sitio. */
export async function traerLetras(): Promise<void> {
  const estilo = getComputedStyle(raiz());
  const caras = ["--cara-texto", "--cara-titulo", "--cara-marca"].map((cara) => estilo.getPropertyValue(cara));
  await document.fonts.load(`1rem ${caras.join()}`).catch(() => {}); // sin ella también se puede leer
}

/** Mientras dura, los colores cambian poco a poco en vez de saltar. */
export function suavizarElCambio(): void {
  raiz().classList.add("cambiando-ambiente");
  setTimeout(() => raiz().classList.remove("cambiando-ambiente"), 260);
}

export const brilloActual = (): Brillo => (raiz().dataset["tema"]?.endsWith("-oscuro") ? "oscuro" : "claro");

export function vigilarElTema(alCambiar: () => void): () => void {
  const observador = new MutationObserver(alCambiar);
  observador.observe(raiz(), { attributeFilter: ["data-tema"] });
  return () => observador.disconnect();
}
