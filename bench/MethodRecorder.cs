using System.Collections.Concurrent;
using System.Diagnostics.Tracing;
using System.Reflection;
using System.Reflection.Emit;

namespace Vantorial.Bench;

/// <summary>
/// Records the methods that are compiled while the program runs, and saves them as a profile for the compiler of Release builds. These
/// are mostly generic methods of the runtime with types of other libraries, which the compiler doesn't find by itself.
/// </summary>
internal sealed class MethodRecorder : EventListener
{
    /// <summary>The environment variable with the file to write.</summary>
    public const string File = "VANTORIAL_START_PROFILE";

    private const EventKeywords CompiledMethods = (EventKeywords)0x10;

    /// <summary>The library that contains the machine code.</summary>
    private const string Home = "Vantorial;";

    private readonly ConcurrentQueue<nint> _methods = [];

    public void SaveAtExit() => AppDomain.CurrentDomain.ProcessExit += (_, _) => Save(Environment.GetEnvironmentVariable(File)!);

    protected override void OnEventSourceCreated(EventSource source)
    {
        if (source.Name == "Microsoft-Windows-DotNETRuntime") EnableEvents(source, EventLevel.Verbose, CompiledMethods);
    }

    protected override void OnEventWritten(EventWrittenEventArgs written)
    {
        // The constructor of the base class calls this too.
        if (written.EventName?.StartsWith("MethodLoadVerbose", StringComparison.Ordinal) == true) _methods?.Enqueue((nint)(ulong)written.Payload![0]!);
    }

    /// <summary>
    /// The format is a library that is never run: a list of groups, each a method whose code refers to the recorded methods.
    /// </summary>
    private void Save(string file)
    {
        var assembly = new PersistedAssemblyBuilder(new("start"), typeof(object).Assembly);
        var module = assembly.DefineDynamicModule("start");
        var group = DefineMethod("Methods", out var code);
        foreach (var method in _methods.Distinct().Select(Find).OfType<MethodBase>())
        {
            if (method.Module == typeof(MethodRecorder).Module) continue;
            var token = method is ConstructorInfo constructor ? module.GetMethodMetadataToken(constructor) : module.GetMethodMetadataToken((MethodInfo)method);
            code.Emit(OpCodes.Ldtoken, token);
            code.Emit(OpCodes.Pop);
        }
        code.Emit(OpCodes.Ret);
        DefineMethod("AssemblyDictionary", out code);
        code.Emit(OpCodes.Ldstr, Home);
        code.Emit(OpCodes.Ldtoken, group);
        code.Emit(OpCodes.Pop);
        code.Emit(OpCodes.Ret);
        module.CreateGlobalFunctions();
        assembly.Save(file);

        MethodBuilder DefineMethod(string name, out ILGenerator code)
        {
            var method = module.DefineGlobalMethod(name, MethodAttributes.Public | MethodAttributes.Static, typeof(void), []);
            code = method.GetILGenerator();
            return method;
        }
    }

    private static MethodBase? Find(nint id)
    {
        const BindingFlags Hidden = BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static;
        var handle = RuntimeMethodHandle.FromIntPtr(id);
        try
        {
            // Methods of generic classes are only found with their class, which the runtime keeps to itself.
            var info = typeof(RuntimeMethodHandle).GetMethod("GetMethodInfo", Hidden)!.Invoke(handle, null)!;
            var owner = (Type)typeof(RuntimeMethodHandle).GetMethods(Hidden)
                .First(method => method.Name == "GetDeclaringType" && method.GetParameters()[0].ParameterType.IsInstanceOfType(info)).Invoke(null, [info])!;
            return MethodBase.GetMethodFromHandle(handle, owner.TypeHandle);
        }
        // Methods that the program has generated while it ran have no class.
        catch (TargetInvocationException) { return null; }
    }
}
