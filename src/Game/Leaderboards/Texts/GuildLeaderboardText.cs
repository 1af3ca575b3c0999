namespace QV;

/// <inheritdoc/>
public sealed class GuildLeaderboardText : StandingText
{
    protected override string TopPrefix => "topGuild";
    protected override bool NeedsPlace => true;
}
