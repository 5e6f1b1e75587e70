import react from "@vitejs/plugin-react";
import { defineConfig } from "vite";

export default defineConfig({
  root: import.meta.dirname,
  base: "./",
  plugins: [react()],
  build: {
    outDir: "../../dist/galeria",
    target: "chrome140",
    assetsInlineLimit: 0,
    rolldownOptions: {
      input: ["index.html", "lectura.html", "marco.html", "examinacion.html", "calendario.html", "entera.html"].map(
        (pagina) => `${import.meta.dirname}/${pagina}`,
      ),
      output: { strictExecutionOrder: true }, // el núcleo de mentira tiene que estar puesto antes que los almacenes
    },
  },
});
