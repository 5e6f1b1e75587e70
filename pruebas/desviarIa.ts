import { Agent, type Dispatcher, setGlobalDispatcher } from "undici";

const DE_UNA_INTELIGENCIA =
  /^(https:\/\/(api\.anthropic\.com|generativelanguage\.googleapis\.com|api\.openai\.com|openrouter\.ai)|http:\/\/127\.0\.0\.1:11434)$/;

/** Lo que el programa mande a una inteligencia va a `origen`, con la misma ruta, cabeceras y cuerpo. */
export function desviarIa(origen: string): void {
  const desvio: Dispatcher.DispatcherComposeInterceptor = (despachar) => (opciones, manejador) => {
    const suya = DE_UNA_INTELIGENCIA.test(String(opciones.origin));
    return despachar(suya ? { ...opciones, origin: origen } : opciones, manejador);
  };
  setGlobalDispatcher(new Agent().compose(desvio));
}

export const dejarDeDesviar = (): void => setGlobalDispatcher(new Agent());

// El programa entero lo carga al arrancar: véase `entorno` en servidorDeIa.ts.
const { ORVELA_IA_DE_PRUEBA } = process.env;
if (ORVELA_IA_DE_PRUEBA) desviarIa(ORVELA_IA_DE_PRUEBA);
