using Vantorial.Engine;

namespace QV;

/// <summary>Shows an object if the client is new enough for it.</summary>
public sealed class CheckVersion : Component
{
    /// <summary>Increased with each feature that templates rely on.</summary>
    private const int Current = 153;

    [Set] public required SceneObject Target { get; set; }

    /// <summary>Called by templates and animations.</summary>
    public void VersionCheck(int version)
    {
        if (Current >= version) Target.Active = true;
    }
}
