namespace QV;

/// <summary>Runs the downloads of bundles. A restart of the game stops the transport's routines, but not these: others may wait for the bundle.</summary>
public sealed class BundleRoutines : Singleton<BundleRoutines>;
