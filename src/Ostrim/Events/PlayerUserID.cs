namespace Quorvik.Ostrim;

/// <summary>From now on, events belong to another player.</summary>
public sealed class PlayerUserID() : CustomEvent("Player", "UserID");
