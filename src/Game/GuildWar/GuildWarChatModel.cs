namespace QV;

/// <summary>The chat that both guilds of a match share.</summary>
public sealed class GuildWarChatModel : GuildWarMatchModel
{
    /// <summary>Starts at the newest messages.</summary>
    public GuildWarChatModel(GuildWarMatchDetails matchDetails, bool isShowingCurrentMatch) : base(matchDetails, isShowingCurrentMatch) =>
        VerticalNormalizedPosition = 0;

    public override Scene Scene => Scene.GuildWarChat;
}
