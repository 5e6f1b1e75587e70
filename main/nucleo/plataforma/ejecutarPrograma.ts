import { type ChildProcess, spawn } from "node:child_process";
import { ponerPlazo } from "../../../comun/tiempo/plazos.ts";

export interface Encargo {
  readonly programa: string;
  readonly argumentos: readonly string[];
  /** Desde dónde se ejecuta; sin ella, desde la de ORVELA. */
  readonly carpeta?: string;
  /** Los textos del estudiante van por aquí o por el entorno, nunca dentro de la orden. */
  readonly entrada?: string;
  readonly entorno?: Readonly<Record<string, string>>;
  readonly plazo?: number;
  /** Un intérprete interactivo se quedaría con la terminal, y Ctrl+C dejaría de cerrar ORVELA. */
  readonly sinTerminal?: boolean;
  /** Al cortarla, el programa se para esté por donde esté. */
  readonly senal?: AbortSignal;
  readonly alArrancar?: (proceso: ChildProcess) => void;
}

export interface Resultado {
  /** Nulo cuando lo ha parado una señal. */
  readonly codigo: number | null;
  readonly salida: string;
  readonly queja: string;
  /** Ha pasado el plazo y se le ha parado. */
  readonly agotado: boolean;
}

/** Ejecuta un programa de fuera hasta que termina. Sólo falla si no se puede ni arrancar. */
export function ejecutarPrograma(encargo: Encargo): Promise<Resultado> {
  const {
    programa,
    argumentos,
    carpeta,
    entrada = "",
    entorno,
    plazo,
    sinTerminal = false,
    senal,
    alArrancar,
  } = encargo;
  return new Promise((cumplir, fallar) => {
    const proceso = spawn(programa, argumentos, {
      cwd: carpeta,
      env: { ...process.env, ...entorno },
      windowsHide: true,
      detached: sinTerminal,
    });
    let agotado = false;
    const parar = () => {
      agotado = proceso.kill("SIGKILL");
      proceso.stdout.destroy(); // lo que él haya arrancado puede seguir con la tubería abierta
      proceso.stderr.destroy();
    };
    senal?.addEventListener("abort", () => proceso.kill(), { once: true });
    const dejarDeContar = plazo === undefined ? undefined : ponerPlazo(plazo, parar);
    const salida: Buffer[] = [];
    const queja: Buffer[] = [];
    proceso.stdout.on("data", (trozo: Buffer) => salida.push(trozo));
    proceso.stderr.on("data", (trozo: Buffer) => queja.push(trozo));
    proceso.stdin.on("error", () => {}); // se ha ido sin leerlo todo: lo dirá su código de salida
    proceso.stdin.end(entrada);
    proceso.once("spawn", () => alArrancar?.(proceso));
    proceso.once("error", (fallo) => {
      dejarDeContar?.();
      fallar(fallo);
    });
    proceso.once("close", (codigo) => {
      dejarDeContar?.();
      cumplir({ codigo, salida: juntar(salida), queja: juntar(queja), agotado });
    });
  });
}

const juntar = (trozos: readonly Buffer[]) => Buffer.concat(trozos).toString("utf8");
