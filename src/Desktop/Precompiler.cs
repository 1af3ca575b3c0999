using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.CompilerServices;

namespace Vantorial.Desktop;

/// <summary>
/// Compiles the game's methods while it loads, so that their first calls don't delay a frame. This includes the generic
/// methods they call, such as those of a list of structures: no library contains their machine code.
/// </summary>
internal sealed class Precompiler
{
    private const BindingFlags DeclaredMembers =
        BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Generic methods can call further instances of themselves without end.</summary>
    private const int MaxDepth = 8;

    private static readonly Assembly Records = typeof(QV.Protocol.StartMissionResponse).Assembly;
    private static readonly Assembly[] Assemblies =
        [typeof(Vantorial.Engine.World).Assembly, typeof(QV.SceneManager).Assembly, typeof(QV.BattleController).Assembly, Records];

    /// <summary>
    /// The methods that <c>foreach</c> calls. It calls them through interfaces, so the code doesn't tell which class implements
    /// them.
    /// </summary>
    private static readonly string[] EnumerationMethods = ["GetEnumerator", "MoveNext", "get_Current", "Dispose"];

    /// <summary>The classes here sort and filter with virtual methods.</summary>
    private static readonly string QueryNamespace = typeof(Enumerable).Namespace!;

    /// <summary>Virtual methods of these classes that the game hardly calls. Their code would take several megabytes.</summary>
    private static readonly string[] RareQueryMethods = ["Contains", "Reset", "Select", "Skip", "Take", "TryGetElementAt", "TryGetLast", "Where"];

    private static readonly Dictionary<int, OpCode> Codes =
        typeof(OpCodes).GetFields().Select(static field => (OpCode)field.GetValue(null)!).ToDictionary(static code => (int)(ushort)code.Value);

    private readonly HashSet<MethodBase> _generic = [];

    /// <summary>Takes a few seconds. Call it on a worker thread.</summary>
    public static void Run()
    {
        var precompiler = new Precompiler();
        foreach (var method in Assemblies.SelectMany(MethodsOf)) Compile(method);
        // Records are parsed on worker threads, where compiling delays no frame.
        foreach (var method in Assemblies.Where(static assembly => assembly != Records).SelectMany(MethodsOf)) precompiler.CompileCalls(method, depth: 0);
    }

    private static IEnumerable<MethodBase> MethodsOf(Assembly assembly) =>
        assembly.GetTypes().Where(static type => !type.ContainsGenericParameters)
            .SelectMany(static type => type.GetMembers(DeclaredMembers)).OfType<MethodBase>().Where(static method => !method.ContainsGenericParameters);

    private static void Compile(MethodBase method)
    {
        if (method.GetMethodBody() is null) return;
        // Virtual methods are skipped unless they have an entry point already.
        if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
        RuntimeHelpers.PrepareMethod(method.MethodHandle,
            Arguments(method) is { Length: > 0 } arguments ? [.. arguments.Select(static type => type.TypeHandle)] : null);
    }

    private void CompileCalls(MethodBase method, int depth)
    {
        if (depth == MaxDepth || method.GetMethodBody()?.GetILAsByteArray() is not { } code) return;
        foreach (var token in CalledBy(code))
        {
            var called =
                method.Module.ResolveMethod(token, method.DeclaringType?.GetGenericArguments(), method.IsGenericMethod ? method.GetGenericArguments() : null);
            if (called is null) continue;
            CompileGeneric(called, depth + 1);
            if (!called.IsConstructor) continue;
            for (var type = called.DeclaringType; type is { IsGenericType: true }; type = type.BaseType)
                foreach (var member in type.GetMethods(DeclaredMembers))
                    if (IsOurs(type) || member.IsVirtual && type.Namespace == QueryNamespace && !RareQueryMethods.Contains(member.Name)
                        || EnumerationMethods.Any(name => member.Name.EndsWith(name, StringComparison.Ordinal)))
                        CompileGeneric(member, depth + 1);
        }
    }

    private void CompileGeneric(MethodBase method, int depth)
    {
        if (method.ContainsGenericParameters || method.IsAbstract || Arguments(method) is not { Length: > 0 } arguments) return;
        // Instances for classes share their code, which the libraries contain.
        if (!(IsOurs(method) || arguments.Any(static type => type.IsValueType)) || !_generic.Add(method)) return;
        Compile(method);
        CompileCalls(method, depth);
    }

    private static bool IsOurs(MemberInfo member) => Assemblies.Contains(member.Module.Assembly);

    /// <summary>Returns the type arguments of the method's class, and then its own.</summary>
    private static Type[] Arguments(MethodBase method) =>
        [.. method.DeclaringType?.GetGenericArguments() ?? [], .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    /// <summary>Returns the metadata tokens of the methods that the code calls.</summary>
    private static IEnumerable<int> CalledBy(byte[] code)
    {
        const byte longCode = 0xFE;
        for (var position = 0; position < code.Length;)
        {
            var instruction = Codes[code[position] == longCode ? longCode << 8 | code[position + 1] : code[position]];
            position += instruction.Size;
            if (instruction.OperandType == OperandType.InlineMethod) yield return BitConverter.ToInt32(code, position);
            position += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 + 4 * BitConverter.ToInt32(code, position),
                _ => 4,
            };
        }
    }
}
