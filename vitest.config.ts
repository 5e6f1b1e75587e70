import { defineConfig } from "vitest/config";

export default defineConfig({
  test: {
    include: ["{bridge,comun,main}/**/*.test.ts", "renderer/**/*.test.ts", "pruebas/**/*.test.ts"],
    isolate: false,
    testTimeout: 20_000,
  },
});
