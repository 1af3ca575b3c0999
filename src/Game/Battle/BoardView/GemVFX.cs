namespace QV;

/// <summary>An effect that can be found on a gem by its tag.</summary>
public interface GemVFX
{
    string VfxType { get; set; }
}
