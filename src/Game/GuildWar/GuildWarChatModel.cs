namespace QV;

/// <summary>The chat that both guilds of a match share.</summary>
public sealed class GuildWarChatModel(GuildWarMatchDetails matchDetails, bool isShowingCurrentMatch) : GuildWarMatchModel(matchDetails, isShowingCurrentMatch)
{
    public override Scene Scene => Scene.GuildWarChat;
}
