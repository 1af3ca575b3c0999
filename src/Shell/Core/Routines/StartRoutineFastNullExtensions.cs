using System.Collections;
using Vantorial.Engine;

namespace QV;

public static class StartRoutineFastNullExtensions
{
    /// <summary>Returns null if the routine ended in its first step.</summary>
    public static Routine? StartRoutineFastNull(this Component host, IEnumerator routine) => host.StartRoutineFast(routine);
}
