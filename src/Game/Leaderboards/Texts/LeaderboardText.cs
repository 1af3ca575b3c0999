namespace QV;

/// <inheritdoc/>
public sealed class LeaderboardText : StandingText
{
    protected override string TopPrefix => "topPlayer";
}
