import { expect, test } from "vitest";
import { Testigos } from "./testigos.ts";

test("un testigo da su ruta una vez, y sólo se recuerdan los quinientos últimos", () => {
  const testigos = new Testigos();
  for (let n = 0; n <= 500; n++) testigos.apuntar(`t${n}`, `/escritorio/${n}.pdf`);
  testigos.apuntar("inventado", "");
  expect(testigos.gastar(["t0", "inventado", "ajeno", 7, "t1", "t500", "t1"])).toEqual([
    "/escritorio/1.pdf",
    "/escritorio/500.pdf",
  ]);
  testigos.olvidar();
  expect(testigos.gastar(["t2"])).toEqual([]);
});
