using Vantorial.Engine;

namespace QV;

/// <summary>Marks the part of an activity's header that replaces the heading "Available bosses".</summary>
public sealed class RaidBossListSectionHeaderAnchor : Component;
