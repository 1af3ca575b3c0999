using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Replaces {display}, {posMin}, {posMax} and {posRange} in the label beside it.</summary>
public sealed class LeaderboardRibbonText : LeaderboardRibbonElement
{
    private string? _format;

    /// <summary>Returns the places of a ribbon: "1", "2 - 5" or "51 +".</summary>
    public static string RangeOf(ILeaderboardRibbon ribbon) =>
        ribbon.PositionStart == ribbon.PositionEnd ? Util.Format("{0}", ribbon.PositionStart)
            : ribbon.PositionEnd != 0 ? Util.Format("{0} - {1}", ribbon.PositionStart, ribbon.PositionEnd) : Util.Format("{0} +", ribbon.PositionStart);

    public override void Setup(ILeaderboardRibbon ribbon, Component source)
    {
        var label = Object.Need<Label>();
        _format ??= NamedFormat.Number(label.Text, "display", "posMin", "posMax", "posRange");
        label.Text = WordedText.Fill(_format, "", $"{ribbon.Display}", ribbon.PositionStart, ribbon.PositionEnd, RangeOf(ribbon));
    }
}
