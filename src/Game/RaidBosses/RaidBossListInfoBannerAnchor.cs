using Vantorial.Engine;

namespace QV;

/// <summary>Marks the part of an activity's header that the list of raid bosses shows above its heading.</summary>
public sealed class RaidBossListInfoBannerAnchor : Component;
