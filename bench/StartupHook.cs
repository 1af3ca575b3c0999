using Vantorial.Bench;

/// <summary>The runtime calls this in the game before its main method, if the environment names this library.</summary>
internal static class StartupHook
{
    public static void Initialize() => new MethodRecorder().SaveAtExit();
}
