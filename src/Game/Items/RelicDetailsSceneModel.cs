using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Shows relics or gambits. The caller decides which actions are available.</summary>
public sealed class RelicDetailsSceneModel : SceneModel
{
    public enum ButtonType { Swap, PowerUp, Sell, Equip, Unequip, DefenseSwap, DefenseEquip, DefenseUnequip, SelectRelic }

    /// <param name="OverrideText">Replaces the usual text. A Sell button keeps its own.</param>
    /// <param name="OverrideCallback">Gets the shown relic before the usual action.</param>
    /// <param name="SuppressDefaultCallback">Whether to leave out the usual action.</param>
    public readonly record struct ButtonInfo(ButtonType Type, LocalizedString? OverrideText = null, Action<Profile.Relic>? OverrideCallback = null,
        bool SuppressDefaultCallback = false)
    {
        public static implicit operator ButtonInfo(ButtonType type) => new(type);
    }

    /// <summary>Whether these are the player's own. Others are only previews.</summary>
    public bool IsOwned { get; init; } = true;

    public required Profile.Relic[] Relics { get; set; }
    public int RelicIndex { get; set; }

    /// <summary>Hides the dots even if there are several relics.</summary>
    public bool DisablePagingIndicator { get; init; } = true;

    // The slot that Swap, Equip and Unequip change.
    public int TeamGroupIndex { get; init; }
    public int TeamIndex { get; init; }
    public int TeamPosition { get; init; } = -1;

    /// <summary>The slot of the defenders in guild wars.</summary>
    public int DefenseTeamPosition { get; init; } = -1;

    /// <summary>The relic that Equip replaces.</summary>
    public Profile.Relic? RelicToSwapOut { get; init; }

    /// <summary>The upcoming battle. Relics without an effect in it are grey.</summary>
    public ISituationProvider? SituationProvider { get; init; }

    // For the screen on which the team's relics are exchanged.
    public Profile.Hero? Helper { get; init; }
    public List<Scroll> Scrolls { get; init; } = [];
    public IPvpActivity? PvpActivity { get; init; }

    /// <summary>Rows of at most three buttons.</summary>
    public ButtonInfo[] TopButtons { get; init; } = [];

    /// <inheritdoc cref="TopButtons"/>
    public ButtonInfo[] BottomButtons { get; init; } = [];

    public Profile.Relic? CurrentRelic => Relics.ElementAtOrDefault(RelicIndex);

    public override Scene Scene => Scene.RelicDetails;
    public override string Title => CurrentRelic?.EquipType == EquipType.Gambit
        ? $"{RelicDetailsSceneController.GAMBIT_DETAILS_TITLE}"
        : $"{RelicDetailsSceneController.RELIC_DETAILS_TITLE}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "RELIC_DETAILS";
    public override string AnalyticsDetails => CurrentRelic?.ConfigRelicId ?? "";
    public override string NavigationId => CurrentRelic is { } relic ? $"{relic.ConfigRelicId}/{relic.Level}/{(IsOwned ? relic.RelicId : "")}" : "";

    private static Player Player => ProfileManager.Player;

    /// <summary>A relic to look at.</summary>
    /// <param name="argument">"relic/level", counted from 1.</param>
    [Place("RelicDetails")]
    public static SceneModel? ForKind(string argument) =>
        argument.Split('/', ':') is [var id, var number, ..] && ConfigManager.Data.Relics.ContainsKey(id) && int.TryParse(number, out var level)
            ? Preview(id, level - 1)
            : null;

    /// <param name="level">Counted from 0.</param>
    public static RelicDetailsSceneModel Preview(string configRelicId, int level) =>
        new() { IsOwned = false, Relics = [Profile.Relic.TempRelic(ConfigManager.Data, configRelicId, 0, Math.Max(0, level))], DisablePagingIndicator = false };

    /// <summary>The relics of one of the player's teams, on the page of the one in a slot.</summary>
    public static RelicDetailsSceneModel ForTeam(
        int groupIndex, int teamIndex, int position, Profile.Hero? helper = null, ISituationProvider? situation = null, List<Scroll>? scrolls = null,
        IPvpActivity? pvpActivity = null)
    {
        var team = TeamUtil.Instance.GetTeam(groupIndex, teamIndex);
        var relic = team.GetRelicAt(position, Player.Relics ?? []);
        var relics = Enumerable.Range(0, team.RelicIds.Count).Select(slot => team.GetRelicAt(slot, Player.Relics ?? [])).OfType<Profile.Relic>().ToArray();
        return new()
        {
            Relics = relics, RelicIndex = Math.Max(0, Array.IndexOf(relics, relic)), DisablePagingIndicator = false,
            TeamGroupIndex = groupIndex, TeamIndex = teamIndex, TeamPosition = position, Helper = helper, SituationProvider = situation,
            Scrolls = scrolls ?? [], PvpActivity = pvpActivity,
            TopButtons = relic?.EquipType == EquipType.Gambit ? [ButtonType.PowerUp, ButtonType.Sell] : [ButtonType.Swap, ButtonType.PowerUp, ButtonType.Sell],
            BottomButtons = [ButtonType.Unequip],
        };
    }
}
