using Vantorial.Engine;

namespace QV;

/// <summary>Shows the trophy of the current place.</summary>
public sealed class LeaderboardWidgetTrophyImage : StandingWidgetElement
{
    /// <inheritdoc cref="LeaderboardWidgetText.IsTop"/>
    [Set] public bool IsTop { get; init; }

    public override void Setup(StandingWidget widget, ITemplateSource view, Component source)
    {
        var ribbon = widget.FindRibbon(IsTop ? widget.TopLeaderboard : widget.Leaderboard);
        Object.GetOrAdd<AsyncImage>().Setup(ConfigManager.Data.Assets.GetValueOrDefault(ribbon?.TrophyAssetId ?? ""));
    }
}
