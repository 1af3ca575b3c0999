using Vantorial.Engine;

namespace QV;

/// <summary>Marks the object that screens activate on the card of a team's leader.</summary>
public sealed class HeroCardLeaderBadge : Component;
