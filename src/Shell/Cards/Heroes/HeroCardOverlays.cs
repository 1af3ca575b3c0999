using Vantorial.Engine;

namespace QV;

/// <summary>Marks the part of a card where screens add their own overlays.</summary>
public sealed class HeroCardOverlays : Component;
