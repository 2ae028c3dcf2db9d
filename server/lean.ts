import { readdirSync } from 'node:fs'
import { createRequire } from 'node:module'
import { join } from 'node:path'
import type TS from 'typescript'

/**
 * The real server sends null, an empty text or nothing where it has nothing. Which fields those may be, the
 * record types of `src/api` say, and so a lean answer is worked out from them: it can't fall behind.
 */
export function leanAnswer(path: string, answer: unknown): unknown {
  const { checker, byPath } = (answerTypes ??= readAnswerTypes())

  const kindsOf = (type: TS.Type) => (type.isUnion() ? type.types : [type])
  const mayBe = (word: string) => (type: TS.Type) =>
    kindsOf(type).some((kind) => checker.typeToString(kind) === word)
  const holdsEmptyText = (kind: TS.Type) =>
    kind.getProperties().map(checker.getTypeOfSymbol).some(mayBe('""'))

  /** Where several types describe one value, a field goes only when none of them needs it. */
  function thin(value: unknown, types: TS.Type[]): unknown {
    const kinds = types.flatMap(kindsOf)
    if (typeof value !== 'object' || value === null) return value
    if (Array.isArray(value)) {
      const rowTypes = kinds.flatMap((kind) => kind.getNumberIndexType() ?? [])
      return value.map((row) => thin(row, rowTypes))
    }
    const fields = Object.entries(value).flatMap(([name, field]) => {
      const declared = kinds.flatMap((kind) => kind.getProperty(name) ?? []).map(checker.getTypeOfSymbol)
      // Without its rows an answer is no lean one but an empty one, which is asked for apart.
      if (!declared.length || name === 'data') return [[name, thin(field, declared)]]
      // Left out whole, it would keep the empty texts in it from those who read them.
      if (declared.flatMap(kindsOf).some(holdsEmptyText)) return [[name, thin(field, declared)]]
      if (declared.every(mayBe('""'))) return [[name, '']]
      if (declared.every(mayBe('null'))) return [[name, null]]
      return declared.every(mayBe('undefined')) ? [] : [[name, thin(field, declared)]]
    })
    return Object.fromEntries(fields)
  }

  return thin(answer, byPath.get(path) ?? [])
}

let answerTypes: ReturnType<typeof readAnswerTypes> | undefined

/** Finds each `memberRequest.get<Answer>(urls.name …)`, and the path behind that name. */
function readAnswerTypes() {
  // Large, and only needed here.
  const ts = createRequire(import.meta.url)('typescript') as typeof TS
  const folder = join(import.meta.dirname, '../src/api')
  const files = readdirSync(folder, { recursive: true, encoding: 'utf8' })
    .filter((name) => name.endsWith('.ts') && !name.endsWith('.test.ts'))
    .map((name) => join(folder, name))
  const program = ts.createProgram(files, { strict: true, lib: ['lib.es5.d.ts'], types: [] })
  const checker = program.getTypeChecker()
  const byPath = new Map<string, TS.Type[]>()

  function pathIn(node: TS.Node): string | undefined {
    if (!ts.isPropertyAccessExpression(node) || node.expression.getText() !== 'urls')
      return node.forEachChild(pathIn)
    return /'([^'?]+)/.exec(checker.getSymbolAtLocation(node)?.valueDeclaration?.getText() ?? '')?.[1]
  }

  function visit(node: TS.Node) {
    if (ts.isCallExpression(node) && node.typeArguments?.[0] && node.arguments[0]) {
      const path = pathIn(node.arguments[0])
      const type = checker.getTypeFromTypeNode(node.typeArguments[0])
      if (path) byPath.set(path, [...(byPath.get(path) ?? []), type])
    }
    node.forEachChild(visit)
  }
  files.forEach((file) => visit(program.getSourceFile(file)!))
  return { checker, byPath }
}
