/** Las letras en las que todos los signos ocupan lo mismo, que son las del código y las órdenes. */
export const ANCHO_FIJO =
  /Courier|Consolas|Mono(?!type)|Menlo|Monaco|Typewriter|Fira ?Code|Lucida ?Console|Source ?Code|Inconsolata|Cumberland|Cousine|Cascadia|Letter ?Gothic/i;

/** Lo que manda sobre los pasos de debajo de un algoritmo, que entran más que él. */
const MANDA =
  /^(?:(?:else ?)?if|else|for ?(?:each|all)?|while|repeat|loop|function|procedure|(?:si ?no,? )?si|si ?no|para(?: cada)?|mientras|repetir|función|procedimiento|en otro caso)(?!\p{L})/iu;
const ACABA_DE_MANDAR =
  /(?<!\p{L})(?:then|do|else|repeat|loop|entonces|hacer|haz|si ?no|repetir|en otro caso)$|^(?:function|procedure|función|procedimiento) [\p{L}\w-]+ ?\(.*\)(?: is| es|:)?$/iu;
/** «if x > 0:» y «else:», y no el final de una frase: «with the following formula:». */
const DE_PYTHON =
  /^(?!.*(?<!\p{L})(?:\p{L}{2,} ){3})(?:(?:def|class|if|elif|while|with|except) \S.*|for \w+(?:, \w+)* in .*|else|try|finally|except):$/u;
/** Así empieza el de PSeInt, y también «Proceso digestivo». */
const NOMBRE = /^(?:algoritmo|proceso|programa) [\p{L}\w]+$/iu;
/** Los demás pasos que pueden ir en el margen, sin depender de otro. */
const PASO = new RegExp(
  [
    String.raw`^.{1,30} (?:←|<-) |^(?:until|hasta que|return|devolver|devuelve)(?!\p{L})`,
    "^(?:od|fi);?$",
    String.raw`^(?:end|fin) ?(?:if|for|while|loop|function|procedure|si|para|mientras|funci[oó]n|procedimiento|algoritmo|proceso|seg[uú]n)?;?$`,
  ].join("|"),
  "iu",
);

export const nombraUnAlgoritmo = (texto: string): boolean => NOMBRE.test(texto);

export const empiezaMandando = (texto: string): boolean => MANDA.test(texto);

/** Si de un paso de un algoritmo, o de una orden de Python, depende lo de debajo. */
export const mandaSobreOtros = (texto: string): boolean =>
  (MANDA.test(texto) && ACABA_DE_MANDAR.test(texto)) || DE_PYTHON.test(texto) || NOMBRE.test(texto);

export const esPaso = (texto: string): boolean =>
  PASO.test(texto) || (MANDA.test(texto) && ACABA_DE_MANDAR.test(texto));

/** «procedure», «begin» y «x := 1;», que los algoritmos no llevan con su punto y coma. */
const DE_PASCAL = /^begin$|^(?:procedure|function) [\w.]+\(.*[:;]|^[\w.[\], ]+ := .*;$/i;

const DE_SQL =
  /^(?:SELECT|FROM|WHERE|AND|OR|GROUP BY|ORDER BY|HAVING|LIMIT|INSERT INTO|VALUES|UPDATE|SET|DELETE FROM|(?:(?:LEFT|RIGHT|INNER) )?JOIN|CREATE TABLE) /;
/** «$ make install», «shell$ cd lam», «shell% cd lam», «ana@casa:~# ls»: lo que se teclea en un terminal. */
export const DE_TERMINAL = /^(?:[a-z]*\$|[a-z]{2,}%|[\w.@-]+:[~/][\w./-]*[$#]) [a-z./]/;
/** «VERSION_ID=32», «NAME="Fedora"», «ExecStart=/bin/sh»: lo que se ajusta en un fichero, y no los datos de un problema, «V_1=2 L». */
const AJUSTE =
  /^(?:[A-Z]{2}[A-Z\d]*(?:_[A-Z\d]{2,})+=\S|[A-Z]{2,}=(?:"[^"]*"|'[^']*')$|[A-Z][a-z]{2,}(?:[A-Z][a-z]+)+=\S)/;
/** Lo que sólo empieza o acaba así en un programa. */
const DE_PROGRAMA = new RegExp(
  [
    String.raw`^(?:#include\b|import [\w.{*]|from [\w.]+ import |//|/\*|\*/|[}\])]+[;,)]*$|\} )`,
    String.raw`^(?:def|class|for|while|if|elif|else|try|except|finally|with)\b.*:$`,
    String.raw`^(?:(?:else )?if|for|while|switch|catch) ?\(|^(?:case (?:\d+|'.'|"[^"]*"|[A-Z_]+)|default):$`,
    String.raw`^(?:const|let|var|int|float|double|char|bool|boolean|String|public|private|static|void|function|return|print|echo)\b.*[=(){};'"\]]`,
    String.raw`[;{]$|\)$(?<=\w\.\w+\(.*)|^[a-z]\w{2,} = [\w.]{3,}\(.*\)$`,
    // «plot(x, y)»; pero no «cos(2x)», que es una fórmula.
    String.raw`^(?:\w+ ?= ?)?(?!arc|sqrt|(?:log|sen|sin|cos|tan|sec|csc|cot)h?\()[a-z][\w.]{3,}\(.*\)$`,
    String.raw`^<[!?/]?[a-z][^<>]*>|^(?:<!\[CDATA\[|\]\]>)$`,
  ].join("|"),
);
/** Los puntos de una lista también pueden acabar en punto y coma. */
const CON_SIGNOS =
  /[{}]|^<.*>$|\w\(.{0,300}\)|^(?:#include|import|const|let|var|return|int|float|double|char|bool|String|struct|\/)|^(?:for|while|if|switch) ?\(|^\w+(?:\.|->|\[)\S+ [-+*/]?= .*;$/;

export const esDePrograma = (texto: string): boolean =>
  [DE_PROGRAMA, DE_PASCAL, DE_SQL, DE_TERMINAL, AJUSTE, NOMBRE].some((que) => que.test(texto)) || esPaso(texto);

const COMENTARIO = /^(?:#(?!include)|%|--)/;
export const esComentario = (texto: string): boolean => COMENTARIO.test(texto) || /^\/[/*]/.test(texto);

/** Va lejos de lo que explica, o detrás de un signo con el que no sigue ninguna frase: «error(); //no se abre», «n <- 200 # cuántos hay». */
export function sinSuComentario(texto: string): string {
  const almohadilla = texto.search(/ #+ ?\p{L}/u);
  if (almohadilla > 0 && /=|<-|\)/.test(texto.slice(0, almohadilla))) return texto.slice(0, almohadilla).trimEnd();
  return texto.replace(/ {2}(?:[▷▹]|\/[/*]).*|(?<=[;{})]) ?\/[/*].*/u, "");
}

/** Lo que un programa escribe o explica, «print("La suma de los dos es", s)», sí que puede ser una frase; y «class Gato extends Animal {» no lo es. */
export const sinFrases = (texto: string): string =>
  texto.endsWith("{") ? "{" : sinSuComentario(texto).replace(/(?<=[(,=] ?)(?:"[^"]*"|'[^']*'|“[^“”]*”)/g, '""');

/** Lo que hay entre las llaves de «datos = {» son sus datos, y no otras órdenes. */
const ABRE_DATOS = /[=(,:] ?\{$/;

/** La orden sigue en el renglón de debajo. */
const SIGUE_DEBAJO = /(?<!\\)\\$/;

/** Un comentario, y lo que sigue a una orden o va entre los paréntesis que abrió otro renglón, son de su programa, pero no dicen que lo sea. */
function losQueLoDicen(textos: readonly string[]): readonly string[] {
  let abiertos = 0;
  return textos.filter((texto, i) => {
    const vaDentro = abiertos > 0 || SIGUE_DEBAJO.test(textos[i - 1] ?? "");
    const signos = vaDentro || ABRE_DATOS.test(texto) ? [/[([{]/g, /[)\]}]/g] : [/[([]/g, /[)\]]/g];
    const [abre = 0, cierra = 0] = signos.map((signo) => texto.match(signo)?.length ?? 0);
    abiertos = Math.max(abiertos + abre - cierra, 0);
    return !vaDentro && !COMENTARIO.test(texto);
  });
}

/** «eq = sp.Eq(Qd, Qs)» puede ser una fórmula si no se sabe que al lado hay un programa. */
const ASIGNA = /^[\w.$[\]]+(?:, ?\w+)* ?(?:[-+*/]?=|<-) ?\S/;

/** Si un renglón puede ser del programa que tiene al lado. */
export const puedeSeguirUnPrograma = (texto: string): boolean =>
  COMENTARIO.test(texto) || ASIGNA.test(texto) || esDePrograma(sinSuComentario(texto));

/** «To backup to a disk, use»: lo que se dice de unos ajustes puede ir pegado a ellos. */
const HABLA_DE_ELLOS = /^\p{Lu}\p{Ll}*(?: \p{Ll}+){3} /u;

/** Si casi todos los renglones de un trozo sólo pueden ser de un programa. */
export function esPrograma(todos: readonly string[]): boolean {
  const textos = losQueLoDicen(todos);
  if ([AJUSTE, HABLA_DE_ELLOS].every((que) => textos.some((texto) => que.test(texto)))) return false;
  const cuantos = (que: (texto: string) => boolean) => textos.filter(que).length / textos.length;
  // «struct {» y «};»: con lo que hay entre sus llaves no hace falta ningún otro signo.
  const vaEntreLlaves = textos.some((texto) => texto.endsWith("{")) && textos.some((texto) => /^\}[;,)]*$/.test(texto));
  const lleva = (texto: string) =>
    [CON_SIGNOS, DE_PASCAL, DE_SQL, DE_TERMINAL, AJUSTE, DE_PYTHON].some((que) => que.test(texto));
  return cuantos(esDePrograma) >= 0.6 && (vaEntreLlaves || cuantos((texto) => lleva(texto) || esPaso(texto)) >= 0.4);
}
