using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>
/// Edits a team with two presses: the first selects a slot of the team or a card of the collection, the second its destination.
/// The rules are the same for heroes and relics.
/// </summary>
public sealed class TeamCardSwapModel : SceneModel
{
    public enum SwapMode { Hero, Relic }

    /// <summary>No slot of the team.</summary>
    public const int None = -1;

    private static Player Player => ProfileManager.Player;
    private static TeamUtil Teams => TeamUtil.Instance;

    /// <summary>The selection in each mode: the slot of the team, free or not, and the hero or relic.</summary>
    private readonly Dictionary<SwapMode, (int Index, string? Id)> _selections = [];

    public SwapMode Mode { get; set; }
    public int TeamGroupIndex { get; set; }
    public int TeamIndex { get; set; }

    /// <summary>The selected slot of the team, or <see cref="None"/>.</summary>
    public int SelectedIndex => Selection.Index;

    /// <summary>The selected hero or relic, whether it is in the team or not.</summary>
    public string? SelectedId => Selection.Id;

    public bool HasSelection => Selection != (None, null);

    // --- The battle that the team is for, if any
    public Profile.Hero? Helper { get; init; }
    public List<Scroll> Scrolls { get; init; } = [];
    public ISituationProvider? SituationProvider { get; init; }

    /// <summary>Set for a guild war, whose badges the heroes show.</summary>
    public IPvpActivity? PvpActivity { get; init; }

    protected override Enum ShownTab => Mode;
    public override Scene Scene => Scene.TeamCardSwap;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "TEAM_SWAP";

    private Team Team => Teams.GetTeam(TeamGroupIndex, TeamIndex);
    private (int Index, string? Id) Selection { get => _selections.GetValueOrDefault(Mode, (None, null)); set => _selections[Mode] = value; }

    [Place("TeamCardSwapHeroes")]
    public static SceneModel Heroes(string _) => new TeamCardSwapModel();

    [Place("TeamCardSwapRelics")]
    public static SceneModel Relics(string _) => new TeamCardSwapModel { Mode = SwapMode.Relic };

    public TeamCardSwapModel() { }

    /// <summary>Opens with a slot of the default team selected.</summary>
    public TeamCardSwapModel(SwapMode mode, int position, string? id) => (Mode, Selection) = (mode, (position, id));

    /// <summary>Clears the selection of both modes.</summary>
    public void ClearSelections() => _selections.Clear();

    /// <summary>Clears selections of cards that the player no longer owns.</summary>
    public void CleanseSelections()
    {
        foreach (var (mode, (_, id)) in _selections)
            if (id is not null && !IsOwned(mode, id)) _selections.Remove(mode);
    }

    /// <summary>Returns the id of the card in a slot of the team, or null.</summary>
    public string? IdAt(int position)
    {
        var ids = Mode == SwapMode.Hero ? Team.HeroIds : Team.RelicIds;
        return position < ids.Count && IsOwned(Mode, ids[position]) ? ids[position] : null;
    }

    /// <summary>Returns the slot of a hero or relic in the team, or <see cref="None"/>.</summary>
    public int PositionOf(string id) => (Mode == SwapMode.Hero ? Team.HeroIds : Team.RelicIds).IndexOf(id);

    /// <returns>Whether the team has changed. Otherwise only the selection has.</returns>
    public bool OnTeamCardPressed(int position)
    {
        // A release may have removed the selected card.
        CleanseSelections();
        var ((from, selected), occupant) = (Selection, IdAt(position));
        if (position == from)
        {
            ClearSelection();
            return false;
        }
        if (selected is null && (from == None || occupant is null))
        {
            Selection = (position, occupant);
            return false;
        }
        if (from != None && selected is not null) Unequip(from);
        if (occupant is not null) Unequip(position);
        if (selected is not null) Equip(position, selected);
        if (occupant is not null && from != None) Equip(from, occupant);
        ClearSelection();
        return true;
    }

    /// <param name="id">Of a hero or relic in the collection.</param>
    /// <inheritdoc cref="OnTeamCardPressed"/>
    public bool OnCardPressed(string id)
    {
        CleanseSelections();
        if (!IsOwned(Mode, id)) return false;
        var ((from, selected), position) = (Selection, PositionOf(id));
        if (id == selected)
        {
            ClearSelection();
            return false;
        }
        // Two cards outside of the team can't be swapped.
        if (from == None && (selected is null || position == None))
        {
            Selection = (position, id);
            return false;
        }
        if (position != None) Unequip(position);
        if (position != None && selected is not null) Equip(position, selected);
        if (from != None) Equip(from, id);
        ClearSelection();
        return true;
    }

    /// <summary>Empties the selected slot.</summary>
    public void RemoveSelected()
    {
        if (SelectedIndex != None) Unequip(SelectedIndex);
        ClearSelection();
    }

    private void ClearSelection() => _selections.Remove(Mode);

    /// <summary>Gambits have a slot of their own, which isn't edited here.</summary>
    private static bool IsOwned(SwapMode mode, string id) => mode == SwapMode.Hero
        ? Player.Heroes?.ContainsKey(id) == true
        : Player.Relics?.GetValueOrDefault(id) is { EquipType: not EquipType.Gambit };

    private void Equip(int position, string id)
    {
        if (Mode == SwapMode.Hero) Teams.EquipHero(TeamGroupIndex, TeamIndex, position, Player.Heroes![id]);
        else Teams.EquipRelic(TeamGroupIndex, TeamIndex, position, Player.Relics![id]);
    }

    private void Unequip(int position)
    {
        if (Mode == SwapMode.Hero) Teams.UnequipHero(TeamGroupIndex, TeamIndex, position);
        else Teams.UnequipRelic(TeamGroupIndex, TeamIndex, position);
    }
}
