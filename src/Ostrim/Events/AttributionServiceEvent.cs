namespace Quorvik.Ostrim;

/// <summary>An event of the game for the attribution service, which learns from it where players come from.</summary>
public sealed class AttributionServiceEvent(string name) : CustomEvent("AttributionService", name);
