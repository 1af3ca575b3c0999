using Vantorial.Engine;

namespace QV;

/// <summary>Marks what takes the colour of the guild's ribbon on a member's row.</summary>
public sealed class GuildLeaderboardSoloBannerImage : Component;
