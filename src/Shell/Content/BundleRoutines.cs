namespace QV;

/// <summary>
/// Runs the downloads of bundles. Unlike the transport's routines, these survive a restart of the game, since others
/// may wait for the bundle.
/// </summary>
public sealed class BundleRoutines : Singleton<BundleRoutines>;
