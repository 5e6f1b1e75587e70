import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{bridge,comun,main}/**/*.test.ts", "renderer/**/*.test.{ts,tsx}", "pruebas/**/*.test.ts"],
    globalSetup: "tools/preparar.mjs", // las pruebas que abren el programa entero abren lo que hay escrito ahora
    isolate: false,
    // Node quita los tipos de cada hilo con WebAssembly, y al recoger su código con varios hilos a la vez se cae entero.
    execArgv: ["--no-wasm-code-gc"],
    silent: "passed-only",
    // Con el ordenador muy ocupado todo tarda diez veces más. Los plazos sólo están para lo que se cuelga.
    testTimeout: 300_000,
    hookTimeout: 300_000,
    expect: { poll: { timeout: 60_000 } },
  },
});
