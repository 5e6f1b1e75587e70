import { chmodSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { delimiter, join } from "node:path";
import { afterAll, expect, test } from "vitest";
import { programa } from "./index.ts";

/** Todo lo que el programa le pide abrir al sistema acaba escrito aquí. */
const fuera = mkdtempSync(join(tmpdir(), "orvela-fuera-"));
writeFileSync(join(fuera, "abierto"), "");
writeFileSync(join(fuera, "xdg-open"), `#!/bin/sh\necho "$1" >> ${fuera}/abierto\n`);
chmodSync(join(fuera, "xdg-open"), 0o755);
afterAll(() => rmSync(fuera, { recursive: true }));

/** Un servidor al que nadie tiene que llegar. */
const visitas: string[] = [];
const ajeno = createServer((peticion, respuesta) => {
  visitas.push(peticion.url!);
  respuesta.end();
}).listen(0, "127.0.0.1");
afterAll(() => void ajeno.close());

/** El mismo navegador sirve de ventana y, sin carpeta suya, es aquel con el que el estudiante sale a internet. */
writeFileSync(
  join(fuera, "navegador"),
  `#!/bin/sh\ncase "$*" in *--user-data-dir=*) exec chromium "$@";; esac\necho "suyo: $*" >> ${fuera}/abierto\n`,
);
chmodSync(join(fuera, "navegador"), 0o755);

const orvela = await programa({
  entorno: { PATH: `${fuera}${delimiter}${process.env["PATH"]}`, ORVELA_NAVEGADOR: join(fuera, "navegador") },
});

test("en la ventana no corre nada que no venga con el programa", async () => {
  const corrido = await orvela.pagina.evaluate(async () => {
    const probar = async (codigo: () => unknown) => {
      // Desde un temporizador: lo que llama la propia prueba se salta la política.
      const { promise, resolve } = Promise.withResolvers<string>();
      setTimeout(() => {
        try {
          resolve(`corre: ${String(codigo())}`);
        } catch (fallo) {
          resolve((fallo as Error).name);
        }
      });
      return promise;
    };
    const guion = document.createElement("script");
    guion.textContent = "document.title = 'escrito en la página'";
    document.body.append(guion);
    document.body.insertAdjacentHTML("beforeend", `<img src="x" onerror="document.title = 'en un atributo'">`);
    // oxlint-disable-next-line no-eval -- es lo que no tiene que poder hacerse
    const evaluado = await probar(() => eval("1 + 1"));
    // oxlint-disable-next-line typescript/no-implied-eval -- tampoco
    const construido = await probar(() => new Function("return 2")());
    return { evaluado, construido, titulo: document.title };
  });
  expect(corrido).toEqual({ evaluado: "EvalError", construido: "EvalError", titulo: "ORVELA" });
});

test("la página no habla con nadie de fuera ni mete dentro a nadie", async () => {
  const direccion = `http://127.0.0.1:${(ajeno.address() as AddressInfo).port}`;
  const negado = await orvela.pagina.evaluate(async (direccion) => {
    const quejas: string[] = [];
    const todas = Promise.withResolvers<void>();
    addEventListener("securitypolicyviolation", ({ effectiveDirective }) => {
      if (quejas.push(effectiveDirective) === 5) todas.resolve();
    });
    const peticion = await fetch(`${direccion}/peticion`).catch((fallo: Error) => fallo.name);
    document.body.insertAdjacentHTML(
      "beforeend",
      `<img src="${direccion}/imagen"><iframe src="${direccion}/marco"></iframe><object data="${direccion}/objeto"></object>`,
    );
    const fuente = new FontFace("ajena", `url(${direccion}/letra)`);
    await fuente.load().catch(() => {});
    await todas.promise;
    return { peticion, quejas: quejas.toSorted() };
  }, direccion);
  expect(negado).toEqual({
    peticion: "TypeError",
    quejas: ["connect-src", "font-src", "frame-src", "img-src", "object-src"],
  });
  expect(visitas).toEqual([]);
});

test("la ventana no se va ni abre otras: lo que es de fuera se abre fuera", async () => {
  const antes = orvela.pagina.url();
  await orvela.pagina.evaluate(() => {
    open("https://ventana.example/");
    open("mailto:profe@example.org");
    open("http://sin-cifrar.example/");
    document.body.insertAdjacentHTML(
      "beforeend",
      `<a id="https" href="https://enlace.example/">a</a> <a id="http" href="http://enlace.example/">b</a>
       <a id="correo" href="mailto:nadie@example.org">c</a> <a id="otra" target="_blank" href="https://otra.example/">d</a>
       <a id="carta" target="_blank" href="mailto:otro@example.org">f</a>
       <a id="disco" href="file:///etc/passwd">e</a>`,
    );
  });
  for (const enlace of ["#https", "#http", "#correo", "#otra", "#carta", "#disco"]) await orvela.pagina.click(enlace);
  const abierto = () => readFileSync(join(fuera, "abierto"), "utf8").split("\n").toSorted().join(" ").trim();
  await expect
    .poll(abierto)
    .toBe(
      "https://enlace.example/ https://otra.example/ https://ventana.example/ mailto:otro@example.org mailto:profe@example.org",
    );
  expect(orvela.pagina.url()).toBe(antes);
  expect(orvela.pagina.context().pages()).toHaveLength(1);

  // Un enlace de otro programa que el sistema le da a este navegador, por ser el mismo.
  const navegador = await orvela.pagina.context().browser()!.newBrowserCDPSession();
  await navegador.send("Target.createTarget", { url: "https://del-correo.example/" });
  await expect.poll(abierto).toContain("suyo: https://del-correo.example/");
  await expect.poll(() => orvela.pagina.context().pages()).toHaveLength(1);
});

test("ninguna tecla recarga ni cierra la ventana con algo a medio escribir", async () => {
  const { pagina } = orvela;
  await pagina.evaluate(() => {
    addEventListener("keydown", ({ key, defaultPrevented }) => defaultPrevented || (document.title += ` ${key}`));
  });
  for (const tecla of ["F5", "Control+F5", "Control+F4", "Control+r", "Control+w"]) await pagina.keyboard.press(tecla);
  expect(await pagina.title()).toBe("ORVELA Control Control Control Control");
});

test("del ordenador sólo se puede llegar a usar el micrófono", async () => {
  const negado = await orvela.pagina.evaluate(async () => {
    const pedir = (captura: Promise<MediaStream>) =>
      captura.then(
        () => "concedido",
        (fallo: Error) => fallo.name,
      );
    const { mediaDevices } = navigator;
    return {
      camara: await pedir(mediaDevices.getUserMedia({ video: true })),
      camaraYMicrofono: await pedir(mediaDevices.getUserMedia({ video: true, audio: true })),
      pantalla: await pedir(mediaDevices.getDisplayMedia()),
      microfono: await pedir(mediaDevices.getUserMedia({ audio: true })),
      sitio: (await navigator.permissions.query({ name: "geolocation" })).state,
    };
  });
  expect(negado).toEqual({
    camara: "NotAllowedError",
    camaraYMicrofono: "NotAllowedError",
    pantalla: "NotAllowedError",
    microfono: "concedido",
    sitio: "denied",
  });
});

test("el núcleo sólo atiende a su interfaz, no a otro documento que acabe en la ventana", async () => {
  await orvela.pagina.goto("data:text/html,otra");
  const respuesta = orvela.pagina.evaluate(() =>
    Promise.race([window.orvela.ajustes.todos(), new Promise((seguir) => setTimeout(seguir, 500, "silencio"))]),
  );
  expect(await respuesta).toBe("silencio");
});
