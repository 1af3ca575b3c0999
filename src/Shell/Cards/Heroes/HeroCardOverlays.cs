using Vantorial.Engine;

namespace QV;

/// <summary>Marks the part of a card over which screens lay their own objects.</summary>
public sealed class HeroCardOverlays : Component;
