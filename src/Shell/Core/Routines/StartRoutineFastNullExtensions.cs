using System.Collections;
using Vantorial.Engine;

namespace QV;

public static class StartRoutineFastNullExtensions
{
    /// <summary>Null when the routine's first step was its last: the work is done already.</summary>
    public static Routine? StartRoutineFastNull(this Component host, IEnumerator routine) => host.StartRoutineFast(routine);
}
