import { once } from "node:events";
import { createServer, type RequestListener } from "node:http";
import type { AddressInfo } from "node:net";
import { afterAll, beforeAll, beforeEach } from "vitest";
import type { ClaveDeProveedor } from "../comun/inteligencia/niveles.ts";
import { guardarClave } from "../main/ia/claves.ts";
import { elegirProveedor } from "../main/ia/proveedores.ts";
import { dejarDeDesviar, desviarIa } from "./desviarIa.ts";
import { CLAVES_DE_PRUEBA, IaDePrueba } from "./servidorDeIa.ts";

/**
 * Una inteligencia con su clave puesta, para las pruebas del núcleo: se llama una vez, debajo de `nucleoDePrueba()`. Cada
 * prueba empieza sin respuestas puestas ni peticiones apuntadas.
 */
export function iaDePrueba(proveedor: ClaveDeProveedor = "anthropic"): IaDePrueba {
  const ia = new IaDePrueba();
  beforeAll(async () => {
    await ia.abrir();
    desviarIa(ia.url);
    elegirProveedor(proveedor);
    if (proveedor !== "ollama") await guardarClave(proveedor, CLAVES_DE_PRUEBA[proveedor]);
  });
  beforeEach(() => ia.olvidar());
  afterAll(async () => {
    dejarDeDesviar();
    await ia.cerrar();
  });
  return ia;
}

/** Mientras dura `hacer` contesta `atender`, en vez de `ia`: para lo que un proveedor sólo hace cuando se estropea. */
export async function conOtra(ia: IaDePrueba, atender: RequestListener, hacer: () => Promise<void>): Promise<void> {
  const servidor = createServer({ keepAliveTimeout: 0 }, atender).listen(0, "127.0.0.1");
  await once(servidor, "listening");
  desviarIa(`http://127.0.0.1:${(servidor.address() as AddressInfo).port}`);
  try {
    await hacer();
  } finally {
    desviarIa(ia.url);
    servidor.closeAllConnections();
    servidor.close();
  }
}
