using System.Reflection;
using System.Runtime.CompilerServices;

namespace Vantorial.Desktop;

/// <summary>Compiles the game's methods while it loads, so that their first calls don't delay a frame.</summary>
internal static class Precompiler
{
    private const BindingFlags DeclaredMembers = BindingFlags.DeclaredOnly | BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    private static readonly Assembly[] Assemblies =
        [typeof(Vantorial.Engine.World).Assembly, typeof(QV.SceneManager).Assembly, typeof(QV.BattleController).Assembly, typeof(QV.Protocol.StartMissionResponse).Assembly];

    /// <summary>Takes about a second. Call it on a worker thread.</summary>
    public static void Run()
    {
        foreach (var assembly in Assemblies)
            foreach (var type in assembly.GetTypes())
                if (!type.ContainsGenericParameters) Compile(type);
    }

    private static void Compile(Type type)
    {
        foreach (var member in type.GetMembers(DeclaredMembers))
        {
            if (member is not MethodBase { ContainsGenericParameters: false } method || method.GetMethodBody() is null) continue;
            // Virtual methods are skipped unless they have an entry point already.
            if (method.IsVirtual) method.MethodHandle.GetFunctionPointer();
            RuntimeHelpers.PrepareMethod(method.MethodHandle);
        }
    }
}
