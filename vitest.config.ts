import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{bridge,comun,main}/**/*.test.ts", "renderer/**/*.test.{ts,tsx}", "pruebas/**/*.test.ts"],
    globalSetup: "tools/preparar.mjs", // las pruebas que abren el programa entero abren lo que hay escrito ahora
    isolate: false,
    silent: "passed-only",
    testTimeout: 60_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 10_000 } },
  },
});
