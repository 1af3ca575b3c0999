using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Replaces {display} in the label beside it.</summary>
public sealed class LeaderboardLeagueText : LeaderboardLeagueElement
{
    private string? _format;

    public override void Setup(ILeaderboardLeague league, Component source)
    {
        var label = Object.Need<Label>();
        _format ??= NamedFormat.Number(label.Text, "display");
        label.Text = WordedText.Fill(_format, "", $"{league.Display}");
    }
}
