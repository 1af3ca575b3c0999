using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Replaces placeholders in the label beside it by where the player or the player's guild stands, such as
/// "{player.formattedDivisionPlacement}". It is written again when the profile changes, and once a second.
/// </summary>
public abstract class StandingText : Component, IUpdate, IStaticLocalizer
{
    private const string Unknown = "-";

    /// <summary>How many of the best players or guilds a text can name while its leaderboard is unknown.</summary>
    private const int MostUnknown = 10;

    private static readonly string[] Names =
    [
        "leaderboard.display", "league.display", "ribbon.display", "ribbon.positionStart", "ribbon.positionEnd", "player.divisionId", "player.score",
        "player.placement", "player.totalPlayers",
        "player.formattedDivisionPlacement", "positionLabel",
    ];

    private static readonly LocalizedString
        LEADERBOARD_POSITION = LocalizedString.Create("LEADERBOARD_POSITION", "Position"),
        FINAL_POSITION = LocalizedString.Create("FINAL_POSITION", "Final Position");

    private ProfileValue<string>? _text;
    private string _format = "";

    [Set]
    public string LeaderboardId
    {
        get;
        set
        {
            if (field == value) return;
            // Drops the cached text.
            (field, _text) = (value, new(Write));
        }
    } = "";

    /// <summary>What the names of the best begin with: "topPlayer" for "{topPlayer0.display}" and "{topPlayerLeague0.display}".</summary>
    protected abstract string TopPrefix { get; }

    /// <summary>Whether the names of the best, and what a position is called, are unknown before the first score.</summary>
    protected virtual bool NeedsPlace => false;

    /// <summary>The label of the original is already without its placeholders.</summary>
    protected override void OnCopied(Component original) => _format = ((StandingText)original)._format;

    protected override void OnCreated()
    {
        var label = Object.Need<Label>();
        if (_format == "") _format = label.Text;
        (_text, label.Text) = (new(Write), "");
    }

    public void Update()
    {
        var (label, text) = (Object.Need<Label>(), _text!.Get());
        if (label.Text != text) label.Text = text;
    }

    private string Write()
    {
        var leaderboard = StandingPlace.FindLeaderboard(LeaderboardId);
        var place = leaderboard is null ? null : StandingPlace.Find(leaderboard);
        var isOutside = NeedsPlace && place is null;
        List<string> names = [.. Names];
        List<object?> values =
        [
            leaderboard is null ? Unknown : $"{leaderboard.Display}", Shown(place?.League?.Display), Shown(place?.Ribbon?.Display),
            $"{place?.Ribbon?.PositionStart}", $"{place?.Ribbon?.PositionEnd}",
            Shown(place?.Division), place?.Score ?? (object)Unknown, place?.Position + 1 ?? (object)Unknown, place?.Total ?? (object)Unknown,
            place is { } known ? Util.Format("{0}/{1}", known.Position + 1, known.Total) : Unknown,
            isOutside ? Unknown : leaderboard is null ? "" : GetPositionLabel(leaderboard),
        ];
        var top = leaderboard is null || isOutside ? [] : StandingPlace.FindTop(leaderboard, place);
        // Both names mean the same.
        foreach (var prefix in new[] { TopPrefix, $"{TopPrefix}League" })
        {
            for (var i = 0; i < (leaderboard?.TopN ?? MostUnknown); i++)
            {
                names.AddRange([$"{prefix}{i}.display", $"{prefix}{i}.score"]);
                values.AddRange(i < top.Count ? [top[i].Name, Util.Format("{0:N0}", top[i].Score)] : [Unknown, Unknown]);
            }
        }
        return WordedText.Fill(NamedFormat.Number(_format, [.. names]), "", [.. values]);

        static string Shown(object? value) => value is null ? Unknown : $"{value}";
    }

    private static string GetPositionLabel(ILeaderboard leaderboard) =>
        UnlockUtils.GetEventInfo(leaderboard.EventIds, leaderboard.EventPhases, unionPhases: false) is { Phase: not EventPhase.Recap }
            ? $"{LEADERBOARD_POSITION}" : $"{FINAL_POSITION}";
}
