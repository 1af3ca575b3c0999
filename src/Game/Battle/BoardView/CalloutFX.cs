using Vantorial.Engine;

namespace QV;

/// <summary>A short show with a text, say for many collapses at once.</summary>
public sealed partial class CalloutFX : Component
{
    public void Play() { }
}
