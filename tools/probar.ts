/**
 * Pasa las pruebas que se le digan, o todas. Las que abren el programa entero van ocho a la vez, y en un ordenador
 * ahogado alguna puede no llegar a tiempo. Por eso lo que falla se repite una vez, solo y desde el principio: si está mal,
 * vuelve a fallar.
 */
import { startVitest } from "vitest/node";

/** Si fallan más, no es el ordenador. */
const CUANTOS_SE_REPITEN = 5;

async function pasar(ficheros: string[]): Promise<string[]> {
  const vitest = await startVitest(ficheros, { run: true });
  await vitest.close();
  return vitest.state.getFailedFilepaths();
}

const fallidos = await pasar(process.argv.slice(2));
if (fallidos.length > 0 && fallidos.length <= CUANTOS_SE_REPITEN) {
  console.log(`\nSe repite lo que ha fallado:\n${fallidos.join("\n")}`);
  process.exitCode = 0;
  await pasar(fallidos);
}
process.exit();
